// Shops and the black market.
#include "app/navigation/Screens.h"
#include "play/Shots.h"
#include "practice/server/Stock.h"

namespace qv {
namespace {

Journey open(const char* screen, const Value& argument = {}, std::vector<std::string> taps = {}) {
    return [=](Player& player) {
        pushScreen(screen, argument);
        player.wait(1);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(0.7);
        }
    };
}

void enrich(Player& player, const std::vector<std::string>& kinds, double amount) {
    player.server().happen(player.server().lastLord(), [&](Call& call) {
        for (const std::string& kind : kinds) addMoney(call.lord, kind, amount);
        return Value();
    });
}

constexpr int kArena = 5;

const Shot shop("ShopCtrl", open("ShopCtrl"));
const Shot resources("ShopCtrl_resources", open("ShopCtrl", {}, {"资源相关"}));
const Shot battle("ShopCtrl_battle", open("ShopCtrl", {}, {"战斗增益"}));
const Shot hurry("ShopCtrl_hurry", open("ShopCtrl", {}, {"加速道具"}));
const Shot packs("ShopCtrl_packs", open("ShopCtrl", {}, {"资源包"}));
const Shot buy("ShopBuyCtrl", open("ShopCtrl", {}, {"加速道具", "shop_back"}));
const Shot mall("MallCtrl", open("MallCtrl", kArena));
const Shot buyForStars("ShopBuyCtrl_arena", [](Player& player) {
    enrich(player, {"4"}, 250);
    open("MallCtrl", kArena, {"刷新卷轴"})(player);
});
const Shot merchant("MysteryShopCtrl", open("MysteryShopCtrl"));
const Shot bartered("MysteryShopCtrl_bartered", [](Player& player) {
    enrich(player, {"1", "5", "6", "7", "8", "9"}, 1e6);
    open("MysteryShopCtrl", {}, {"兑换"})(player);
    player.wait(2);
    player.tap(Vec2{20, 20});
    player.wait(1);
    player.tap("open_lock");
});
const Shot asked("MysteryShopCtrl_asked", open("MysteryShopCtrl", {}, {"刷新"}));
const Shot rules("MysteryShopCtrl_rules", open("MysteryShopCtrl", {}, {"btn_info"}));

}  // namespace
}  // namespace qv
