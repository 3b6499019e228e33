// The line-up's page, for journeys that arrange teams there.
#pragma once

#include "play/Player.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/heroes/Heroes.h"

namespace qv::lineupPage {

inline constexpr Vec2 kFirst{794, 505}, kThird{844, 245}, kFourth{542, 505};  // cells of the page
inline constexpr Vec2 kFifthHero{679, 85};                                    // of the row below
inline constexpr Vec2 kBack{1091, 595};
inline constexpr Vec2 kNowhere{568, 40};
inline constexpr const char* kSave = "btn_bz_bc";

inline Value standsOn(Player& player, const char* cell) { return player.server().lastLord()["teams"]["1"][cell].at(0); }

inline void openPage(Player& player) {
    player.tap("home_btn_2.png");
    player.wait(1);
}

inline void sendSomeAway(Player& player) {  // of the first hero's men
    player.server().happen(player.server().lastLord(), [](Call& call) {
        Value first = call.lord["teams"]["1"]["1"];
        for (const std::size_t number : {2, 3}) first.setAt(number, 5);
        return Value();
    });
}

inline void giveHero(Player& player, int cid) {
    player.server().happen(player.server().lastLord(), [cid](Call& call) {
        addHero(call, cid);
        return Value();
    });
}

// The battle itself does not begin; with whom he would have fought stands in `asked`.
inline void refuseFight(Player& player, std::string_view path, Value& asked) {
    player.server().on(path, [&asked](Call& call) {
        asked = call.parm;
        return refuse("明日再战");
    });
}

}  // namespace qv::lineupPage
