// Reminders on buttons: the player's record counts for each key what waits there, and the dots follow it.
#pragma once

#include <string_view>

#include "base/Life.h"
#include "kit/qvButton.h"

namespace qv {

struct Reminder {
    qvButton* button = nullptr;
    std::string_view key;  // a kREDDOT_… of gameSys
    RedDotOptions look{};
};

int remindCount(std::string_view key);
void bindRedDots(Scope&, const std::vector<Reminder>&);  // the scope of the screen that owns the buttons

}  // namespace qv
