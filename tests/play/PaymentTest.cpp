#include <doctest/doctest.h>

#include "app/constant/serverApi.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/SDKManager.h"
#include "native/NativeBridge.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"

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
    const std::string notify = "http://" + shop.player.server().host() + "/notify";
    USER_DATA.set("pay_notify", notify);
    shop.player.server().onOpen("/notify", [&](const Value& parm) {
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
    SDKManager::get().setLoginServer();  // the next login
    shop.player.wait(1);
    CHECK(finished == 1);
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
