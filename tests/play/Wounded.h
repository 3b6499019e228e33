// Soldiers who come home wounded, so many of each kind, and mithril to heal them with.
#pragma once

#include "play/Player.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"

namespace qv {

inline void wound(Player& player, std::initializer_list<std::pair<const char*, Value>> troops) {
    player.server().happen(player.server().lastLord(), [troops](Call& call) {
        call.lord.set("wounded", Value::record(troops));
        addMoney(call.lord, "8", 200);
        return Value();
    });
}

}  // namespace qv
