// Goods are bought, bartered for and paid with real money: each once, and for what it costs.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/shop.h"
#include "engine/Stage.h"
#include "native/NativeBridge.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/Player.h"
#include "practice/play/Till.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Stock.h"

using namespace qv;

namespace {

constexpr int kMinute = 9001;

void open(Player& player, const char* screen) {
    REQUIRE(pushScreen(screen));
    player.wait(1);
}

}  // namespace

TEST_CASE("a thing is bought in the number that was chosen, and once for two quick taps") {
    Player player;
    Value lord = player.server().lastLord();
    const int owned = itemsOf(lord, kMinute);
    const double gems = moneyOf(lord, moneySys::kGems);
    player.tap("home_btn_6");
    player.tap("加速道具");
    player.tap("加速1分钟");
    player.tap("btn_jia.png");
    player.tap("btn_jia.png");
    player.net().latency = 1;
    player.tap("购买");
    player.tap("购买");
    player.wait(3);
    CHECK(itemsOf(lord, kMinute) == owned + 3);
    CHECK(moneyOf(lord, moneySys::kGems) == gems - 6);
    CHECK(player.sees(std::to_string(owned + 3)));

    player.tap("购买");  // closed before the answer comes: it is bought all the same
    player.tap("btn_close", 1);
    player.wait(3);
    CHECK(itemsOf(lord, kMinute) == owned + 6);
    CHECK_FALSE(player.sees("已拥有"));
}

TEST_CASE("whoever presses on until the answer has come buys once, and whoever means it each time gets as many") {
    const struct {
        double late, between;
        int taps, bought;
    } presses[] = {{0.01, 0.2, 2, 1},  {0.01, 0.4, 10, 10}, {0.4, 0.3, 3, 1},   {0.4, 0.45, 2, 1}, {0.4, 0.5, 5, 1},
                   {0.4, 0.8, 10, 10}, {0.7, 0.8, 2, 1},    {0.7, 1.2, 10, 10}, {1.2, 0.4, 6, 1},  {1.2, 0.8, 4, 1},
                   {1.2, 1.3, 2, 1},   {1.2, 1.4, 10, 9}};  // the second one falls just behind the
                                                            // answer, then he goes on
    for (const auto& [late, between, taps, bought] : presses) {
        CAPTURE(late);
        CAPTURE(between);
        Player player;
        const Value lord = player.server().lastLord();
        const int owned = itemsOf(lord, kMinute);
        player.tap("home_btn_6");
        player.tap("加速道具");
        player.tap("加速1分钟");
        player.wait(1);
        player.net().latency = late;
        pressAgain(player, findOnScreen(Stage::get(), "购买", Reach::Touchable).at(0).middle, taps, between - 0.05);
        player.wait(3);
        CHECK(itemsOf(lord, kMinute) == owned + bought);
    }
}

TEST_CASE("who pays for gems because he lacks them can choose as many goods as they buy, and has them everywhere") {
    Player player;
    openTill();
    player.server().happen(player.server().lastLord(), [](Call& call) {
        addMoney(call.lord, "3", 7 - moneyOf(call.lord, "3"));
        for (const int soul : {9601, 9602, 9603, 9604}) addItems(call.lord, soul, -itemsOf(call.lord, soul));
        return Value();
    });
    gqvSceneManager().replaceSceneWithName("RecruitHeroScene");
    player.wait(2);
    player.tap("招募");
    player.tap("去购买");
    player.tap("之魂");
    player.tap("购买");
    player.tap("充值");
    player.tap("购买");
    player.tap("练习钱袋");
    player.tap("支付");
    REQUIRE(player.waitFor("充值成功"));
    player.tap("确定");
    player.tap("btn_close");
    player.tap("btn_jia.");
    CHECK(player.sees("24"));  // for two
    for (int window = 0; window < 2; ++window) player.tap("btn_close");
    CHECK(player.sees("67"));
}

TEST_CASE("war stars decide how much of the arena's goods can be bought") {
    constexpr int kScroll = 9610;  // for 20 stars
    Player player;
    const Value lord = player.server().lastLord();
    const int owned = itemsOf(lord, kScroll);
    player.server().happen(lord, [](Call& call) {
        addMoney(call.lord, moneySys::kWarStars, 70);
        addMoney(call.lord, moneySys::kGems, -1e6);
        return Value();
    });
    REQUIRE(pushScreen("MallCtrl", 5));
    player.wait(1);
    player.tap("刷新卷轴");
    for (int i = 0; i < 5; ++i) player.tap("btn_jia.png");
    player.tap("购买");
    CHECK(itemsOf(lord, kScroll) == owned + 3);
    CHECK(moneyOf(lord, moneySys::kWarStars) == 10);
}

TEST_CASE("an answer that leaves something out sells nothing for another price") {
    constexpr int kScroll = 9610;  // for 20 stars, or 10 gems in the common shop
    Player player;
    const Value lord = player.server().lastLord();
    const int owned = itemsOf(lord, kScroll);
    addMoney(lord, moneySys::kWarStars, 50);
    Value info{{"name", "刷新卷轴"}, {"limit_status", 0}, {"shop_id", kScroll}};
    const auto buy = [&] {
        player.server().trouble(
            serverApi::shop_info, Value{{"ok", 1}, {"data", {{"info", info.copy()}, {"buylimit", 9}}}});
        pushScreen("ShopBuyCtrl", Value{{"goods", {{"shop_id", kScroll}}}, {"from", 5}});
        player.wait(1);
        player.tap("购买");
        player.wait(1);
    };
    buy();  // the price
    CHECK(itemsOf(lord, kScroll) == owned);
    player.tap("btn_close");
    info.set("money", Value{{"type", 4}, {"num", 20}});
    buy();  // the shop
    CHECK(itemsOf(lord, kScroll) == owned + 1);
    CHECK(moneyOf(lord, moneySys::kWarStars) == 30);
}

TEST_CASE("an answer for a category that was left does not fill another one") {
    Player player;
    open(player, "ShopCtrl");
    player.net().latency = 1;
    player.tap("资源包");
    player.tap("加速道具");
    player.tap("常规");
    player.tap("加速道具");  // asked for a second time while the first answer is on its way
    player.wait(3);
    CHECK(player.sees("加速1分钟"));
    CHECK_FALSE(player.sees("改名卡"));
}

TEST_CASE("the merchant barters, keeps what is locked, and comes with new goods when his time is over") {
    Player player;
    Value lord = player.server().lastLord();
    for (const char* money : {"1", "5", "6", "7", "8", "9"}) addMoney(lord, money, 1e6);
    open(player, "MysteryShopCtrl");
    player.tap("兑换");
    player.wait(2);
    player.tap(Vec2{20, 20});  // the award has been seen
    player.wait(1);
    CHECK(player.sees("已兑换"));
    player.tap("open_lock");
    const Value locked = lord["market"]["offers"].at(1).copy();
    CHECK(locked["lock"].is(1));
    CHECK(player.sees("home/lock"));

    player.tap("刷新");
    player.tap("确定");
    CHECK(player.sees("4/5"));
    CHECK_FALSE(player.sees("已兑换"));
    CHECK(lord["market"]["offers"].at(1)["row"].is(locked["row"].integer()));

    lord["market"].set("until", player.server().now() + 5);
    player.tap("btn_close");
    open(player, "MysteryShopCtrl");
    player.wait(8);
    CHECK(player.sees("05:59:5"));
}

TEST_CASE("the merchant does not barter for what has come in place of the touched thing") {
    Player player;
    Value lord = player.server().lastLord();
    for (const char* money : {"1", "5", "6", "7", "8", "9"}) addMoney(lord, money, 1e6);
    open(player, "MysteryShopCtrl");
    lord["market"].set("until", player.server().now());  // new offers lie there, which he has not seen
    player.tap("兑换");
    CHECK(player.sees("这件商品已经换走了"));
    for (const Value& offer : lord["market"]["offers"].rows()) CHECK_FALSE(offer["sold"].present());
}

TEST_CASE("a pack that was bought is no longer offered") {
    Player player;
    openTill();
    open(player, "PayCtrl");
    player.tap("开荒礼包");
    player.tap("购买");
    player.tap("练习钱袋");
    player.tap("支付");
    player.tap("确定");
    CHECK_FALSE(player.sees("开荒礼包"));
    CHECK(player.sees("将星礼包"));
}

TEST_CASE("the recharge screen can always be left") {
    Player player;
    player.server().trouble(serverApi::pay_pay_gift_list, Value{{"ok", 0}});
    open(player, "PayCtrl");
    CHECK_FALSE(gqvLayerManager().findByName("PayCtrl"));
    player.server().trouble(serverApi::pay_pay_gift_list, Trouble::NoAnswer);
    open(player, "PayCtrl");
    player.tap("btn_close");
    CHECK_FALSE(gqvLayerManager().findByName("PayCtrl"));
    for (const Value& list : {Value::list(), Value::list({Value{{"show_type", 9}, {"name", "?"}}})}) {
        player.server().trouble(serverApi::pay_pay_gift_list, Value{{"ok", 1}, {"data", {{"list", list}}}});
        open(player, "PayCtrl");
        player.tap("btn_close");
        CHECK_FALSE(gqvLayerManager().findByName("PayCtrl"));
    }
}
