// Another lord of the same world raids the player's city.
#pragma once

#include "base/Clock.h"
#include "constant/serverApi/others.h"
#include "play/Player.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/worldmap/Lands.h"
#include "practice/server/worldmap/Marches.h"

namespace qv {

// Gives the seconds until his army is there.
inline double sendRaider(Player& player, int raiderLevel) {
    Server& server = player.server();
    const Value lord = server.lastLord();
    const Value raider = server.createLord("raider", "山外客", 2, 201);
    Call call = server.callOf(raider);
    server.enter(call, "raider");
    for (Value hero : heroesOf(raider)) hero.set("level", raiderLevel);
    server.happen(raider, [&](Call& there) {
        Call own = server.callOf(lord);
        const int city = homeOf(own, {lord, 0});
        there.parm = Value{{"type", kRaiding}, {"id", city}};
        const Value team = server.passOn(serverApi::worldteam_choose_auto, there)["data"]["team1"],
                    army = team["army_list"].at(0);
        return sendMarch(
            there, kRaiding, city,
            {bandOf(raider, team["hero"]["bid"].text() + "|" + army["bid"].text() + "_" + army["num"].text() + "|")});
    });
    return raider["marches"][raider["marches"].keys().front()]["time"].num() - server.now();
}

// True: he was turned away.
inline bool beRaided(Player& player, int raiderLevel) {
    const Value lord = player.server().lastLord();
    player.wait(sendRaider(player, raiderLevel) + 3);
    return lord["mail"].at(0)["fought"]["won"].is(1);
}

}  // namespace qv
