// Ways over the world map, for journeys and pictures that begin there.
#pragma once

#include "app/controller/world/WorldCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/serverApi/others.h"
#include "engine/Stage.h"
#include "play/Player.h"
#include "practice/server/Server.h"

namespace qv::onTheMap {

inline WorldCtrl& page() { return static_cast<WorldCtrl&>(*gqvLayerManager().findByName("WorldCtrl")); }

inline void open(Player& player) {
    player.tap("home_bbtn_1.png");
    player.wait(0.5);
    player.tap("home_bbtn_1_3");
    player.wait(3);
}

// The nearest place of a kind, in the middle of the screen.
inline SIdx goTo(Player& player, int kind) {
    const MapGeometry& map = page().getMap().geometry();
    const GridXY home = map.sIdxToSxy({USER_DATA["world_loc"].integer()});
    for (int far = 1; far < 16; ++far)
        for (int y = home.y - far; y <= home.y + far; ++y)
            for (int x = home.x - far; x <= home.x + far; ++x)
                if (const SIdx place = map.sXYToSidx({x, y});
                    page().mapData().at(place)["type"].is(kind) && place.v != USER_DATA["world_loc"].integer()) {
                    page().setMapPosition(place);
                    player.wait(1);
                    return place;
                }
    return {};
}

inline SIdx tapPlace(Player& player, int kind) {
    const SIdx place = goTo(player, kind);
    player.tap(Vec2{Stage::get().view().w / 2, Stage::get().view().h / 2});
    player.wait(1);
    return place;
}

// Both generals, with soldiers, against the fiend of the first look, whose words have been heard.
inline void attackFiend(Player& player) {
    const Vec2 middle = Vec2{Stage::get().view().w, Stage::get().view().h} * 0.5f;
    player.tap(middle);
    player.wait(1.5);
    player.tap("出征");
    player.wait(1);
    for (const auto& [general, up] : {std::pair{"艾琳", 150.0f}, std::pair{"罗兰", -60.0f}}) {
        player.tap(middle + Vec2{-428, up});
        player.wait(1);
        player.tap(general);
        player.wait(0.5);
        player.tap("上阵");
        player.wait(1);
        player.tap(middle + Vec2{-8, 120});  // his soldiers
        player.wait(0.5);
    }
    player.tap("出征");
}

// The guild's beast beside the lord's city.
inline SIdx summonBoss(Player& player) {
    const Value lord = player.server().lastLord()["userdata"];
    Value guild = player.server().world().guilds()[lord["gid"].text()];
    guild["members"].set(lord["uid"].text(), 5);
    guild.set("offered", 100);
    const MapGeometry& map = page().getMap().geometry();
    const GridXY home = map.sIdxToSxy({USER_DATA["world_loc"].integer()});
    for (int far = 4; far < 12; far += 2)
        for (const GridXY at :
             {GridXY{home.x - far, home.y}, GridXY{home.x, home.y + far}, GridXY{home.x, home.y - far}}) {
            const SIdx place = map.sXYToSidx(at);
            page().sendRequestURl(serverApi::guildboss_call, Value{{"card_id", 6004}, {"id", place.v}});
            player.wait(1);
            if (page().mapData().at(place)["type"].is(TILED_TYPE_GHBoss)) return place;
        }
    return {};
}

// Sends an army to the nearest neutral soldiers; false: it never got there.
inline bool stayInCamp(Player& player) {
    tapPlace(player, TILED_TYPE_Zhaomu);
    player.tap("驻扎");
    player.wait(1);
    player.tap("快速选择");
    player.wait(1);
    player.tap("出征");
    const bool arrived = player.waitFor("驻扎中", 300);
    player.wait(2);
    return arrived;
}

}  // namespace qv::onTheMap
