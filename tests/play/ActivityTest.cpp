// Activities: what is taken or bought changes that one activity, whatever is shown by then.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "practice/play/Till.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Stock.h"

using namespace qv;

namespace {

struct Page {
    Player player;
    Value lord = player.server().lastLord();

    Page() {
        player.tap("home_btn_10");
        player.wait(1);
    }
    void choose(const char* activity) {
        player.tap(activity);
        player.wait(0.7);
    }
};

}  // namespace

TEST_CASE("the gift of the day is taken once") {
    Page page;
    CHECK(page.player.sees("word_7_1"));
    CHECK_FALSE(page.player.sees("ac_get_1"));
    const int owned = itemsOf(page.lord, 9002);
    page.player.tap(Vec2{452, 340});
    page.player.wait(1);
    CHECK(itemsOf(page.lord, 9002) == owned + 5);
    CHECK(page.player.sees("ac_get_1"));
    page.player.tap(Vec2{20, 20});  // past the award
    page.player.tap("btn_close");
    page.player.tap("home_btn_10");
    CHECK(page.player.waitFor("ac_get_1"));
}

TEST_CASE("the answer to a purchase does not replace the activity chosen meanwhile") {
    Page page;
    page.choose("补给驿站");
    page.player.net().latency = 1;
    page.player.tap("领取");
    page.player.tap("成长之路");
    page.player.wait(3);
    CHECK(page.player.sees("领主达到2级"));
    CHECK_FALSE(page.player.sees("车夫的问候"));
}

TEST_CASE("an activity that did not come is asked for again by another touch") {
    Page page;
    page.player.server().trouble("/activity/content_1", Value{{"ok", 0}});
    page.choose("成长之路");
    CHECK_FALSE(page.player.sees("领主达到2级"));
    page.choose("成长之路");
    CHECK(page.player.sees("领主达到2级"));
}

TEST_CASE("the fund is bought once by whom it is open to, and pays back what his level has reached") {
    Page page;
    page.lord["userdata"].set("v_level", 4);
    addMoney(page.lord, moneySys::kGems, 1000);
    page.choose("成长基金");
    page.player.tap("购买");
    page.player.wait(1);
    CHECK(page.player.sees("VIP2以上"));
    CHECK_FALSE(page.player.sees("已购买"));
    page.player.wait(3);
    page.lord.set("spent", 200);
    const double gems = moneyOf(page.lord, moneySys::kGems);
    page.player.tap("购买");
    REQUIRE(page.player.waitFor("花费300晶石"));
    page.player.tap("确定");
    page.player.wait(1);
    CHECK(page.player.sees("已购买"));
    CHECK(moneyOf(page.lord, moneySys::kGems) == gems - 300);
    for (const int row : {2, 1}) {  // the sixth level is still to come
        page.player.tap("领取", row);
        page.player.wait(1);
        CHECK(page.player.sees("已领取") == (row == 1));
        CHECK(page.player.sees("领主达到6级时返还") == (row == 2));
        page.player.wait(3);
    }
    CHECK(moneyOf(page.lord, moneySys::kGems) == gems - 200);
}

TEST_CASE("paid supplies come every day from the purchase on") {
    Page page;
    openTill();
    page.choose("补给驿站");
    page.player.tap("￥30");
    page.player.wait(1);
    page.player.tap("练习钱袋");
    page.player.tap("支付");
    page.player.wait(1);
    page.player.tap("确定");
    page.player.wait(1);
    const double gems = moneyOf(page.lord, moneySys::kGems);
    page.player.tap("领取", 2);
    page.player.wait(1);
    CHECK(moneyOf(page.lord, moneySys::kGems) == gems + 100);
}

TEST_CASE("the page of the exam asks on until there are no more questions, and then makes way") {
    Player player;
    pushScreen("FBTestCtrl");
    for (int left = 5; left > 0; --left) {
        REQUIRE(player.waitFor("今日还有" + std::to_string(left) + "题"));
        player.wait(0.5);
        player.tap("btn_y_1.", 2);
        CHECK(player.sees("checked"));
        player.wait(1.6);
    }
    CHECK_FALSE(gqvLayerManager().findByName("FBTestCtrl"));
}

TEST_CASE("a touch that comes with the next question of the exam does not answer it") {
    Player player;
    pushScreen("FBTestCtrl");
    REQUIRE(player.waitFor("今日还有5题"));
    player.wait(0.5);
    const Vec2 answer = findOnScreen(Stage::get(), "btn_y_1.", Reach::Touchable).at(1).middle;
    player.tap(answer);
    while (!player.sees("今日还有4题")) player.wait(0.05);
    touchAtOnce(player, answer);
    player.wait(2);
    CHECK(player.sees("今日还有4题"));
}
