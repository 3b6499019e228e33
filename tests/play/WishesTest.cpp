// Whoever presses something else before the answer comes sees what he has wished last.
#include <doctest/doctest.h>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "engine/Stage.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/Shots.h"

using namespace qv;

TEST_CASE("an answer opens nothing for who has gone on meanwhile, on whatever page he is") {
    const struct {
        std::string way, first, then;
        std::string top;  // in the end
    } journeys[] = {
        // Both would open something.
        {"CollectionCtrl", "btn_sx_4.png", "btn_sx_5.png", "CollectionCtrl"},
        {"LuckyDrawPageCtrl", "奖励一览", "ico_add.png", "ShopCtrl"},
        {"MiddleArmyQueue", "btn_info.png", "招募", "RecruitMiddleArmy"},
        {"MiddleArmyQueue", "招募", "btn_info.png", "UserCenterCtrl"},
        {"UnionCtrl", "成员", "公会信息", "UnionInfo"},
        // The second thing changes only what stands on the page.
        {"CollectionCtrl", "btn_sx_4.png", "标记", "CollectionCtrl"},
        {"MiddleArmyQueue", "招募", "召回", "MiddleArmyQueue"},
        {"SplitRebornCtrl", "pa_ico_plus.png", "英雄重生", "SplitRebornCtrl"},
        {"UnionBossCtrl", "召唤", "地狱", "UnionBossCtrl"},
        {"UnionCtrl", "成员", "home_bbtn_2.png", "UnionCtrl"},  // the chat
        {"NPCInfo", "攻击", "x420", "NPCInfo"},
        {"UnionWarDetail", "加入", "gh_tbj.png", "UnionWarDetail"},
        // What he has done is told all the same, and a battle is fought.
        {"ArenaCtrl", "挑战", "btn_info.png", "FightCtrl"},
        {"StageDetailCtrl", "扫荡", "扫荡x10", "FightOverCtrl"},
    };
    for (const auto& [way, first, then, top] : journeys) {
        CAPTURE(way);
        CAPTURE(then);
        walkTo(way, [&](Player& player) {
            player.net().delays = [] { return 2.0; };
            player.tap(first);
            player.net().delays = [] { return 1.0; };  // overtakes it
            player.tap(then);
            player.wait(4);
            CHECK(gqvLayerManager().topLayer()->name() == top);
        });
    }
}

TEST_CASE("what he wishes opens with the first answer, though he goes on pressing for it") {
    const struct {
        std::string way, first, button, top;
    } journeys[] = {
        {"TaskCtrl", "", "box_1_1.png", "PublicPopCtrl"},
        {"LuckyDrawPageCtrl", "", "ico_add.png", "ShopCtrl"},
        {"HomeMapCtrl", "home_bbtn_1.png", "home_bbtn_1_3.png", "WorldCtrl"},
    };
    for (const auto& [way, first, button, top] : journeys) {
        CAPTURE(way);
        walkTo(way, [&](Player& player) {
            if (!first.empty()) player.tap(first);
            player.wait(1);
            player.net().delays = [] { return 1.2; };
            pressAgain(player, findOnScreen(Stage::get(), button, Reach::Touchable).at(0).middle, 3, 0.8);
            CHECK(gqvLayerManager().topLayer()->name() == top);
        });
    }
}
