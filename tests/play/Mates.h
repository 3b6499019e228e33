// Other members of the player's guild.
#pragma once

#include "play/OnTheMap.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {

// Another lord of this world joins the first guild, with this rank.
inline Value addMate(Server& server, int rank = 1) {
    Value mate = server.createLord("friend", "晚风", 1, 102);
    mate["userdata"].set("gid", 1);
    server.world().guilds()["1"]["members"].set(mate["userdata"]["uid"].text(), rank);
    return mate;
}

}  // namespace qv

namespace qv::onTheMap {

// The player joins the guild of the nearest lord and taps his city.
inline void visitMate(Player& player) {
    int city = 0;
    player.server().happen(player.server().lastLord(), [&city](Call& call) {
        const int home = homeOf(call, {call.lord, 0});
        const auto far = [&](int rival) { return distance(home, homeOf(call, {{}, rival})); };
        const auto fits = [&](int rival) {
            return guildOfRival(call, rival) > 0 && ownerOf(call, homeOf(call, {{}, rival})).rival == rival;
        };
        int mate = 0;
        for (int rival = 1; rival <= kRivals; ++rival)
            if (fits(rival) && (mate == 0 || far(rival) < far(mate))) mate = rival;
        call.lord["userdata"].set("gid", guildOfRival(call, mate));
        city = homeOf(call, {{}, mate});
        return Value();
    });
    open(player);
    page().setMapPosition(SIdx{city});
    player.wait(1);
    player.tap(Vec2{568, Stage::get().view().h / 2});
    player.wait(1);
}

}  // namespace qv::onTheMap
