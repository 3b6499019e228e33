#include "app/controller/city/Parts.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

void addTitle(Node& parent, std::string_view text, Vec2 middle, Colour colour, float size) {
    auto* label = place(parent, qvdisplay::newLabel2(std::string(text), size, colour), middle);
    for (const float side : {-1.0f, 1.0f}) {
        auto* line = parent.add<Sprite>("home/di_line.png");
        line->setFlip(side < 0, false);
        line->setPosition(middle + Vec2{side * (label->size().w / 2 + 14 + line->size().w / 2), 0});
    }
}

Label* addText(Node& parent, const Value& text, Vec2 left, Colour colour, float size) {
    auto* label = place(parent, qvdisplay::newLabel2(text, size, colour), left, kByLeft);
    return label;
}

ScrollView* addRows(Node& parent, Rect place, const FixedRows& rows) {
    auto* list = parent.add<ScrollView>(Size{place.w, place.h});
    list->setPosition({place.x, place.y});
    const float whole = std::max(place.h, rows.height * static_cast<float>(rows.count));
    list->setInnerSize({place.w, whole}, true);
    for (std::size_t i = 0; i < rows.count; ++i) {
        auto* row = list->inner().add<Node>();
        row->setSize({place.w, rows.height});
        row->setPosition({0, whole - rows.height * static_cast<float>(i + 1)});
        if (rows.stripes != Stripes::None && i % 2 == (rows.stripes == Stripes::FirstRow ? 0 : 1)) {
            auto* stripe = row->add<Sprite>("home/sj_bg_1.png");
            stripe->setSize(row->size());
            stripe->setPosition({place.w / 2, rows.height / 2});
        }
        rows.fill(*row, i, *list);
    }
    return list;
}

}  // namespace qv
