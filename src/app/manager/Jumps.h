// Where the server may lead the player: each number (kJump_Action_… of gameSys) stands for a screen and what to show on
// it. Screens answer through showJumpPage; those that nobody has built yet say so.
#pragma once

#include <functional>

#include "base/Life.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

struct JumpOptions {
    Value data{};            // what came with the action: a reply's `data`, a hero's face
    Weak<Node> clickItem{};  // the piece of text that was pressed
};

void jump(const Value& code, const Value& parm, const JumpOptions& = {});

// Calls back in the city: at once, or after pointing the player home from wherever he is.
void returnHomeMap(std::function<void()>);

}  // namespace qv
