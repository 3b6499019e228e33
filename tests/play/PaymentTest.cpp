#include <doctest/doctest.h>

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/Purchase.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/SDKManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/award.h"
#include "constant/serverApi/others.h"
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

struct Shop {
    Player player{Player::At::EmptyScene};
    Value status, extra;
    int answers = 0;

    Shop() {
        player.server().on(serverApi::pay_place_order, [](Call&) { return reply({{"order_id", "o1"}}); });
    }
    void buy() {
        const Value offer = Value::record({{"productid", "gems60"}, {"price", 6}, {"title", "60钻石"}});
        SDKManager::get().pay(offer, [this](const Value& paid, const Value& more) {
            status = paid;
            extra = more;
            ++answers;
        });
        CHECK(gqvSceneManager().getCurScene()->child("pay_loading"));
        player.wait(1);
    }
    bool covered() const { return gqvSceneManager().getCurScene()->child("pay_loading"); }
};

}  // namespace

TEST_CASE("a payment ends once, and its cover with it") {
    Shop shop;
    shop.buy();  // nothing can be bought on a desktop
    CHECK(shop.status.text() == "0");
    CHECK_FALSE(shop.covered());

    NativeBridge::get().offer("sdk/SDKManager", "payProduct", [](const Value& order, const auto& done) {
        CHECK(Value::parse(order.text())->operator[]("outorderId").text() == "o1");
        done("1");
        done("1");  // a channel may answer twice
        return Value();
    });
    shop.buy();
    CHECK(shop.status.text() == "1");
    CHECK(shop.extra["name"].text() == "充值成功 60钻石");
    CHECK(shop.answers == 2);

    shop.player.server().trouble(serverApi::pay_place_order, Trouble::Status500);
    shop.buy();
    CHECK(shop.status.text() == "0");
    CHECK_FALSE(shop.covered());
}

TEST_CASE("a store purchase is finished only when the game server has credited it") {
    Shop shop;
    bool credits = false;
    int finished = 0;
    const std::string notify = "http://" + shop.player.server().host() + "/pay/notify";
    USER_DATA.set("pay_notify", notify);
    shop.player.server().onOpen("/pay/notify", [&](const Value& parm) {
        CHECK(parm["receiptData"].text() == "r=1&2");
        return Value::record({{"ok", credits ? 1 : 0}});
    });
    const Value bought =
        Value::record({{"ok", 1}, {"responseData", "r=1&2"}, {"parmter", Value::record({{"outorderId", "o1"}})}});
    auto& native = NativeBridge::get();
    native.offer("IAPManager", "payProduct", [&](const Value&, const auto& done) {
        done(bought.json());
        return Value();
    });
    native.offer("IAPManager", "unfinishedTransactions", [&](const Value&, const auto& done) {
        done(Value::list({bought}));
        return Value();
    });
    native.offer("IAPManager", "finishTransaction", [&](const Value&, const auto&) {
        ++finished;
        return Value();
    });

    shop.buy();
    CHECK(shop.status.text() == "0");
    CHECK(finished == 0);
    credits = true;
    SUBCASE("at the next login") {
        SDKManager::get().setLoginServer();
        shop.player.wait(1);
        CHECK(finished == 1);
    }
    SUBCASE("once the network is back, though the city has been entered meanwhile") {
        shop.player.server().trouble("/pay/notify", Trouble::Status500);
        shop.buy();
        CHECK(shop.status.text() == SDKManager::kUnknown);
        shop.player.wait(3);
        shop.player.net().latency = 3;
        SDKManager::get().setLoginServer();
        shop.player.wait(20);
        CHECK(shop.status.text() == "1");
    }
}

TEST_CASE("an order that is under way is not placed twice, and leaves no cover behind") {
    Shop shop;
    shop.player.net().latency = 1;
    const Value offer = Value::record({{"productid", "gems60"}});
    int ends = 0;
    for (int i = 0; i < 2; ++i) SDKManager::get().pay(offer, [&](const Value&, const Value&) { ++ends; });
    CHECK(ends == 1);
    shop.player.wait(3);
    CHECK(ends == 2);
    CHECK_FALSE(shop.covered());
}

TEST_CASE("the account platform is paid by the method that was chosen") {
    Shop shop;
    auto& native = NativeBridge::get();
    Value paid;
    USER_DATA.set("use_alipay", 1);
    native.offer("IAPManager", "payProduct", [](const Value&, const auto&) { return Value(); });
    native.offer("ZUZIZ", "getPayNameList", [](const Value&, const auto&) {
        return Value(R"([{"id": 1, "name": "甲"}, {"id": 2, "name": "乙"}])");  // a text, as some platforms have it
    });
    native.offer("ZUZIZ", "pay", [&](const Value& order, const auto& done) {
        paid = order["payId"];
        done("1");
        return Value();
    });
    shop.buy();
    shop.player.tap("乙");
    shop.player.wait(0.5);
    CHECK(paid.is(2));
    CHECK(shop.status.text() == "1");
}

TEST_CASE("gems are credited once for what was paid, and never for what was not") {
    Player player;
    openTill();
    const Value lord = player.server().lastLord();
    const double before = moneyOf(lord, moneySys::kGems);
    player.tap("home_btn_47");
    REQUIRE(player.waitFor("购买"));
    const auto fails = [&] {
        player.wait(1);
        CHECK(player.sees("充值失败"));
        player.wait(3);
    };
    player.server().trouble(serverApi::pay_place_order, refuse("店已打烊"));
    player.tap("购买");
    fails();
    player.tap("购买");
    player.tap("空钱袋");
    player.tap("支付");
    fails();
    for (const double late : {0.0, 1.2})
        for (const double between : {0.4, 0.8, 1.0, 1.7, 2.5})
            for (const std::size_t price : {0, 1}) {  // a way to pay lies under the second one
                player.net().delays = [late] { return late; };
                const Vec2 buy = findOnScreen(Stage::get(), "购买", Reach::Touchable).at(price).middle;
                pressAgain(player, buy + Vec2{0, 14}, 6, between);
                player.net().delays = {};
                player.wait(2);
                for (const char* open : {"支付", "空钱袋"})
                    if (player.sees(open)) player.tap("btn_close", 1);
            }
    CHECK_FALSE(player.sees("充值失败"));
    CHECK(moneyOf(lord, moneySys::kGems) == before);

    player.tap("购买");
    player.server().trouble("/pay/notify", Trouble::Cut);
    player.tap("练习钱袋");
    player.tap("支付");
    REQUIRE(player.waitFor("充值正在确认"));
    player.wait(1.5);
    CHECK_FALSE(player.sees("text_gxhd"));  // an award would lie over what he opens next
    player.tap("购买");
    CHECK_FALSE(player.sees("练习钱袋"));  // nobody pays twice for it
    player.tap("btn_close");               // he hears of it wherever he is
    REQUIRE(player.waitFor("充值成功 60晶石", 10));
    player.tap("确定");
    const std::string order = lord["orders"].keys().back();  // the till tells it again
    gqvHttpRequestManager().sendCustom(0, USER_DATA["pay_notify"].text(), Value{{"outorderid", order}});
    player.wait(1);
    CHECK(moneyOf(lord, moneySys::kGems) == before + 60);
}

TEST_CASE("what he has got for his money is told in the next scene when he is just leaving this one") {
    Player player;
    NativeBridge::Callback told;
    NativeBridge::get().offer("sdk/SDKManager", "payProduct", [&told](const Value&, const auto& done) {
        told = done;
        return Value();
    });
    buyWithMoney(*gqvSceneManager().getCurScene(), Value{{"productid", "gems6"}, {"price", 6}, {"title", "60晶石"}});
    player.wait(1);
    told(SDKManager::kUnknown);
    player.wait(1);
    gqvSceneManager().replaceSceneWithName("RecruitArmyScene", {}, {.sceneLoading = true});
    told("1");
    player.wait(3);
    CHECK(player.sees("充值成功 60晶石"));
}

TEST_CASE("of two payments begun with two fingers one ends when the other asks for a purse") {
    Player player;
    openTill();
    int ended = 0;
    for (const char* product : {"gems6", "gems30"})
        SDKManager::get().pay(
            Value{{"productid", product}, {"price", 6}}, [&](const Value&, const Value&) { ++ended; });
    player.wait(1);
    CHECK(ended == 1);
    player.tap("空钱袋");
    player.tap("支付");
    CHECK(ended == 2);
    CHECK_FALSE(gqvSceneManager().getCurScene()->child("pay_loading"));
}

TEST_CASE("the award of a VIP level is taken once, and a level that did not come can be asked for again") {
    Player player;
    Value lord = player.server().lastLord();
    lord.set("spent", 200);  // VIP 2
    player.tap("home_btn_47");
    player.tap(Vec2{168, 565});           // the way to the privileges
    REQUIRE(player.waitFor("研究速度"));  // what the second level brings

    player.server().trouble(serverApi::award_vip_award_list, refuse("再试一次"));
    player.tap("VIP1奖励");
    player.wait(3);
    player.tap("VIP1奖励");
    CHECK_FALSE(player.sees("研究速度"));
    const int owned = itemsOf(lord, 9002);
    player.net().latency = 0.5;
    player.tap("领取");
    player.tap("领取");
    player.wait(2);
    CHECK(itemsOf(lord, 9002) == owned + 5);
}
