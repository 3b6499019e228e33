// What the city's pop-ups are put together from.
#pragma once

#include <functional>
#include <string_view>

#include "base/Value.h"
#include "constant/gameSys.h"
#include "kit/list/List.h"

namespace qv {

class Label;

// Between two ornament lines.
void addTitle(
    Node& parent, std::string_view text, Vec2 middle, Colour = gameSys::yellowColor2, float size = gameSys::fontSize22);
Label* addText(
    Node& parent, const Value& text, Vec2 left, Colour = gameSys::whiteColor,
    float size = gameSys::fontSize18);  // `left`: the middle of its left edge

// A short list whose rows all exist at once, so that a screen may keep their parts and change them in place.
struct FixedRows {
    float height = 0;
    std::size_t count = 0;
    Stripes stripes = Stripes::FirstRow;
    std::function<void(Node& row, std::size_t index, Node& list)> fill{};
};
ScrollView* addRows(Node& parent, Rect place, const FixedRows&);

}  // namespace qv
