// Waking heroes at the altar.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/recruit.h"
#include "engine/Stage.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"

using namespace qv;

namespace {

constexpr const char* kTaken = "state_yzm";
constexpr Vec2 kNowhere{568, 560};

void openAltar(Player& player) {
    gqvSceneManager().replaceSceneWithName("RecruitHeroScene");
    player.wait(1);
}

Value offer(Player& player, std::size_t place) {
    return player.server().lastLord()["altar"]["offers"].at(place)["cid"];
}

void closeAward(Player& player) {
    player.wait(2);
    player.tap(kNowhere);
    player.wait(1);
}

// For nothing; the finger comes down just when they do.
void callOthersAndTouch(Player& player, Vec2 at) {
    player.tap("免费刷新");
    player.wait(0.1);
    touchAtOnce(player, at);
}

}  // namespace

TEST_CASE("a hero who is kept stays when others are called, and one who is woken joins the lord") {
    Player player;
    openAltar(player);
    const Value first = offer(player, 0);
    player.tap("open_lock");
    player.tap("免费刷新");
    player.wait(3);
    CHECK(offer(player, 0).sameText(first));
    CHECK(player.sees("home/lock.png"));
    CHECK(player.sees("后免费刷新一次"));

    const std::size_t heroes = player.server().lastLord()["heroes"].size();
    player.tap("招募");
    closeAward(player);
    CHECK(player.sees(kTaken));
    CHECK(player.server().lastLord()["heroes"].size() == heroes + 1);
}

TEST_CASE("a free call for others is not followed by a paid one for an impatient finger") {
    Player player;
    openAltar(player);
    const int scrolls = itemsOf(player.server().lastLord(), 9610);
    const Vec2 button = findOnScreen(Stage::get(), "免费刷新", Reach::Touchable).at(0).middle;
    callOthersAndTouch(player, button);
    const Value first = offer(player, 0);
    player.wait(2);
    CHECK(offer(player, 0).sameText(first));
    CHECK(itemsOf(player.server().lastLord(), 9610) == scrolls);
}

TEST_CASE("nobody pays for a hero whose price stands where a moment ago one came for nothing") {
    Player player;
    openAltar(player);
    const Value lord = player.server().lastLord();
    Value panel;
    player.server().happen(lord, [&](Call& call) {
        panel = call.server.passOn(serverApi::recruit_hero_panel, call)["data"];
        return Value();
    });
    panel["recruit_data"].at(0).merge({{"cid", 101}, {"free_need_time", 0}});  // comes for souls alone
    player.server().trouble(serverApi::do_refresh_hero, Value{{"ok", 1}, {"data", panel}});
    constexpr float kLeftHalf = 40;
    const Vec2 free = findOnScreen(Stage::get(), "免费", Reach::Touchable).at(0).middle - Vec2{kLeftHalf, 0};
    const std::size_t heroes = lord["heroes"].size();
    callOthersAndTouch(player, free);
    CHECK(lord["heroes"].size() == heroes);
    player.wait(2);
    player.tap(free);
    CHECK(lord["heroes"].size() == heroes + 1);
}

TEST_CASE("the altar's red dot tells of a free call and of a hero who has come; a word of him, too, below any window") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["homemap"]["2"].set("level", 5);
        call.lord["altar"].merge({{"free_refresh", call.now + 5}, {"free", {{"cid", 107}, {"ready", call.now + 5}}}});
        return Value();
    });
    pushScreen("HeroListCtrl");
    player.wait(2);
    REQUIRE(remindCount(gameSys::kREDDOT_RECRUIT_HERO) == 0);
    CHECK(player.waitFor("来到了祭坛", 5));
    CHECK(remindCount(gameSys::kREDDOT_RECRUIT_HERO) == 2);
}

TEST_CASE("whoever would send a fine hero away is asked first") {
    Player player;
    player.server().lastLord()["altar"]["offers"].at(0).set("cid", 101);
    openAltar(player);
    player.tap("免费刷新");
    REQUIRE(player.sees("就会离开祭坛"));
    player.tap("取消");
    CHECK(offer(player, 0).is(101));
    player.tap("免费刷新");
    player.tap("确定");
    player.wait(2);
    CHECK_FALSE(offer(player, 0).is(101));
    CHECK(player.sees("后免费刷新一次"));
}

TEST_CASE("nobody is woken in place of one who is about to go") {
    Player player;
    openAltar(player);
    player.server().trouble(serverApi::do_refresh_hero, Trouble::Late);
    const std::size_t heroes = player.server().lastLord()["heroes"].size();
    player.tap("免费刷新");
    player.tap("招募");
    player.wait(5);
    CHECK(player.server().lastLord()["heroes"].size() == heroes);
    CHECK(player.sees("后免费刷新一次"));
    player.tap("招募");
    closeAward(player);
    CHECK(player.server().lastLord()["heroes"].size() == heroes + 1);
}

TEST_CASE("who lacks souls is led to the shop, and the altar shows what he has bought") {
    Player player;
    const Value lord = player.server().lastLord();
    for (const int soul : {9601, 9602, 9603, 9604}) addItems(lord, soul, -itemsOf(lord, soul));
    openAltar(player);
    player.tap("招募");
    player.tap("去购买");
    REQUIRE(player.waitFor("之魂"));
    player.wait(0.5);
    player.tap("之魂");
    for (int i = 0; i < 6; ++i) player.tap("btn_jia.png");
    player.tap("购买");
    player.tap("btn_close");
    player.tap("btn_close");
    CHECK(player.sees("7"));
}

TEST_CASE("the preview turns to the altar's next level and back") {
    Player player;
    openAltar(player);
    player.tap("btn_yu");
    CHECK(player.sees("当前祭坛可刷出的英雄"));
    player.tap("下一等级");
    CHECK(player.sees("下一等级祭坛可刷出的英雄"));
    player.tap("当前等级");
    CHECK(player.sees("当前祭坛可刷出的英雄"));
}

TEST_CASE("who comes for time alone is awaited, and welcomed once he is there") {
    Player player;
    player.server().lastLord()["altar"].set("free", Value{{"cid", 107}, {"ready", player.server().now() + 4}});
    openAltar(player);
    player.tap("取消");
    REQUIRE(player.sees("已经在路上了"));
    player.tap("取消", 1);  // he shall come
    player.wait(5);
    CHECK_FALSE(player.sees("取消"));
    player.tap("领取");
    closeAward(player);
    CHECK_FALSE(player.sees("领取"));
}

TEST_CASE("the tutorial points at its hero, calls others until he comes, and lets go when the altar does not answer") {
    Player player;
    const auto guideTo = [](const Value& cid) {
        GUIDE_DATA.set(
            "recruit_hero", Value{
                                {"parm", {{"card_id", cid}}},
                                {"content2", "灵魂在这里"},
                                {"content3", "换一批"},
                                {"content4", "就是他"}});
    };
    SUBCASE("he is there") {
        guideTo(offer(player, 1));
        openAltar(player);
        CHECK(player.sees("就是他"));
    }
    SUBCASE("he is not") {
        guideTo(1);
        openAltar(player);
        CHECK(player.sees("灵魂在这里"));
        player.tap(kNowhere);
        CHECK(player.sees("换一批"));
    }
    SUBCASE("he is not, and there are no more scrolls") {
        guideTo(1);
        openAltar(player);
        player.tap(kNowhere);
        player.server().trouble(serverApi::do_refresh_hero, refuse("刷新卷轴不足"));
        player.tap("免费刷新");
        player.tap("btn_yu");
        player.tap("btn_close");
        player.tap("btn_back");
        CHECK(player.waitFor("ico_zhan_0"));
    }
    SUBCASE("nobody answers") {
        guideTo(1);
        player.server().trouble(serverApi::recruit_hero_panel, refuse("稍后再试"));
        openAltar(player);
        player.tap("btn_back");
        CHECK(player.waitFor("ico_zhan_0"));
    }
}
