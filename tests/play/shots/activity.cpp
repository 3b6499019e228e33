// The activities page, one picture for each, and the exam.
#include "app/navigation/Screens.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

Journey open(std::vector<std::string> taps = {}) {
    return [=](Player& player) {
        player.tap("home_btn_10");
        player.wait(1);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(1);
        }
    };
}

const Shot week("GameActivityCtrl", open());
const Shot levels("GameActivityCtrl_levels", [](Player& player) {
    player.server().lastLord()["userdata"].set("v_level", 6);
    for (int award = 0; award < 2; ++award) {
        open({"成长之路", "领取"})(player);
        player.tap(Vec2{30, 300});  // past what he got
        player.tap("btn_close");
    }
    open({"成长之路"})(player);
});
const Shot fund("GameActivityCtrl_fund", open({"成长基金"}));
const Shot bought("GameActivityCtrl_bought", [](Player& player) {
    Value lord = player.server().lastLord();
    lord.set("spent", 600);
    lord["userdata"].set("v_level", 7);
    open({"成长基金", "购买", "确定", "领取"})(player);
    player.wait(2);
    player.tap(Vec2{30, 300});  // what he got
    player.wait(1);
});
const Shot offers("GameActivityCtrl_offers", open({"补给驿站"}));
const Shot exam("FBTestCtrl", [](Player& player) {
    pushScreen("FBTestCtrl");
    player.wait(1);
});

}  // namespace
}  // namespace qv
