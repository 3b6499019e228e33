// A lord who has come some way in the campaign.
#pragma once

#include <string>
#include <vector>

#include "play/Player.h"
#include "practice/server/Server.h"

namespace qv {

// Three stars on all stages of the first chapters, and these on the first ones of the next.
inline void conquer(Player& player, int chapters, const std::vector<int>& starsBeyond = {}) {
    Value stars = Value::record();
    for (int chapter = 1; chapter <= chapters; ++chapter)
        for (int place = 1; place <= 8; ++place) stars.set(std::to_string(chapter * 100 + place), 3);
    for (std::size_t i = 0; i < starsBeyond.size(); ++i)
        stars.set(std::to_string((chapters + 1) * 100 + static_cast<int>(i) + 1), starsBeyond[i]);
    Value lord = player.server().lastLord();
    lord.set("campaign", stars);
}

inline void enterCampaign(Player& player) {
    player.tap("home_bbtn_1.png");
    player.wait(1);
    player.tap("home_bbtn_1_1");
    player.waitFor("home_btn_18");
    player.wait(0.5);
}

inline void enterFirstChapter(Player& player) {
    enterCampaign(player);
    player.tap("list_map_1.png");
    player.waitFor("林边哨卡");
}

}  // namespace qv
