// A lord who has gathered so many heroes, and goods for them.
#pragma once

#include "app/navigation/qvSceneManager.h"
#include "play/Player.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/control/Control.h"
#include "practice/server/heroes/Heroes.h"

namespace qv {

inline void gather(Player& player, std::size_t heroes = 16) {
    player.server().happen(player.server().lastLord(), [heroes](Call& call) {
        const std::vector<int> kinds = heroKinds(false);
        for (int i = 0; call.lord["heroes"].size() < heroes; ++i) {
            Value hero = addHero(call, kinds[static_cast<std::size_t>(i) % kinds.size()]);
            hero.set("level", 1 + i % 7);
            hero.set("star", 1 + i % 5);
            hero.set("spare", 3);
        }
        for (const int thing : {9501, 9502, 9503, 9510, 9520, 9530}) addItems(call.lord, thing, 12);
        addMoney(call.lord, "1", 200000);
        return Value();
    });
}

// The council's page, some of whose posts are open.
inline void enterCouncil(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 10 5"); });
    gqvSceneManager().replaceSceneWithName("BattleCardScene");
    player.wait(2);
}

}  // namespace qv
