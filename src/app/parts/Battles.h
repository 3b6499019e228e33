// Asks the server for a battle, which begins with the answer.
#pragma once

#include "app/navigation/BaseCtrl.h"

namespace qv {

// One at a time in a whole scene, whichever window asks: the server counts a battle from then on, and who begins the
// next one has lost it. False: another one is awaited. The callbacks end with the page.
bool askForBattle(
    BaseCtrl& page, std::string_view path, const Value& parm, Use begins = {}, std::function<void()> refused = {});

}  // namespace qv
