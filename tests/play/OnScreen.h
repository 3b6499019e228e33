// Finds what a player sees: texts by what they say, pictures by their names.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"

namespace qv {

class Stage;

enum class Reach { Visible, Touchable };

struct Found {
    std::string content;
    bool isText = false;
    Vec2 middle;  // screen points
};

// In reading order. Exact matches, if there are any, else parts; blanks in texts do not count.
std::vector<Found> findOnScreen(Stage&, std::string_view wanted, Reach);

// All buttons that can be pressed now, each with what is written and drawn on it.
std::vector<Found> findButtons(Stage&);

}  // namespace qv
