// Where the server may lead the player: each number (kJump_Action_… of gameSys) stands for a screen and what to show on
// it. Every feature registers the ways to its own screens, which answer through showJumpPage.
#pragma once

#include <functional>
#include <string_view>

#include "app/server/qvHttpRequestManager.h"
#include "base/Life.h"
#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

struct JumpOptions {
    Reply ok{};              // hears what the screen has sent
    Value data{};            // what came with the action: a reply's `data`, a hero's face
    Weak<Node> clickItem{};  // the piece of text that was pressed
};

void jump(const Value& code, const Value& parm, const JumpOptions& = {});
void onJump(int code, Callback<const Value& /*parm*/, const JumpOptions&> way);

// Parts of such ways.
void onScene(std::string_view scene, std::function<void()> then, const Value& argument = {});  // at once if it stands
void showPage(std::string_view screen, int mode, const Value& parm = {});  // of the stack; what lies above it goes

// Calls back in the city: at once, or after pointing the player home from wherever he is.
void returnHomeMap(std::function<void()>);

}  // namespace qv
