// What can be bought with real money, and what VIP levels bring.
#include "app/navigation/Screens.h"
#include "play/Shots.h"
#include "practice/play/Till.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

Journey open(const char* screen, std::vector<std::string> taps = {}) {
    return [=](Player& player) {
        pushScreen(screen);
        player.wait(1.5);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(1);
        }
    };
}

const Shot products("PayCtrl", open("PayCtrl"));
const Shot pack("PayCtrl_pack", open("PayCtrl", {"开荒礼包"}));
const Shot contents("PayCtrl_contents", open("PayCtrl", {"开荒礼包", "查看更多"}));
const Shot purse("PayCtrl_purse", [](Player& player) {
    openTill();
    open("PayCtrl", {"购买"})(player);
});
const Shot till("PayCtrl_till", [](Player& player) {
    openTill();
    open("PayCtrl", {"开荒礼包", "购买", "练习钱袋"})(player);
});
const Shot paid("PayCtrl_paid", [](Player& player) {
    openTill();
    open("PayCtrl", {"开荒礼包", "购买", "练习钱袋", "支付"})(player);
});
const Shot vip("VipInfoCtrl", open("VipInfoCtrl"));
const Shot taken("VipInfoCtrl_taken", [](Player& player) {
    Value lord = player.server().lastLord();
    lord.set("spent", 600);
    open("VipInfoCtrl", {"领取"})(player);
    player.wait(2);
    player.tap(Vec2{30, 300});  // what he got
    player.wait(1);
});
const Shot highest("VipInfoCtrl_highest", open("VipInfoCtrl", {"VIP6奖励"}));

}  // namespace
}  // namespace qv
