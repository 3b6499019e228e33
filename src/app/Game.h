// The game as a program, from its options to the moment the player closes the window.
#pragma once

#include <functional>
#include <string>

#include "base/Settings.h"

namespace qv {

struct GameOptions {
    std::string settings{};     // file with addresses and secrets; made when missing
    std::string home{};         // what the game saves
    std::string resources{};    // pictures, sounds, fonts
    int width = 0, height = 0;  // 0: as the player left the window

    // --settings FILE --home DIR --res DIR [--size 1136x640]; complains and gives nothing when something is amiss.
    static std::optional<GameOptions> read(int count, char** arguments);
};

constexpr int kNoDisplay = 3;  // the program's result where no window can be opened

// Two games that save to one folder would undo each other's days. Until the program ends; false when another one has
// it.
bool holdAlone(const std::string& home);

// `prepared` adds to what this device can do, before the first scene opens. A fault at the start is told and logged:
// the result is 1.
int runGame(const Settings&, const GameOptions&, const std::function<void()>& prepared = {});

}  // namespace qv
