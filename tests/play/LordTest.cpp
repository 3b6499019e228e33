// The lord's page, his settings, and the goods that he uses.
#include <doctest/doctest.h>

#include <cmath>

#include "app/navigation/Screens.h"
#include "app/player/PlayerTables.h"
#include "app/sound/qvSoundManager.h"
#include "base/Settings.h"
#include "constant/serverApi/others.h"
#include "engine/Stage.h"
#include "play/OnScreen.h"
#include "play/Shots.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Stock.h"

using namespace qv;

TEST_CASE("sound that is switched off stays off over a logout") {
    Player player(Player::At::FirstStart);
    player.registerAccount();
    player.createLord();
    player.tap("ico_zhan_0");
    player.tap("home_btn_48");
    player.tap("游戏音乐");
    player.tap("游戏音效");
    CHECK_FALSE(player.sees("checked"));
    player.tap("注销");
    REQUIRE(player.waitFor("登录"));
    player.tap("登录");
    player.tap("buttonStar0");
    REQUIRE(player.waitFor("ico_zhan_0"));
    CHECK_FALSE(gqvSoundManager().getMusicSwitch());
    player.tap("ico_zhan_0");
    player.tap("home_btn_48");
    CHECK_FALSE(player.sees("checked"));
    player.tap("游戏音乐");
    CHECK(player.sees("checked"));
    CHECK(gqvSoundManager().getMusicStatus());
}

TEST_CASE("a lord takes another name: for his card first, then for gems") {
    Player player;
    player.tap("ico_zhan_0");
    player.tap("btn_sz_5");
    CHECK(player.sees("所需消耗"));
    CHECK_FALSE(player.sees("200"));
    player.fillIn("云中客", "江上&客=1");
    player.tap("确定");
    player.tap("修改");
    CHECK(player.sees("改名为江上&客=1"));
    player.tap("确定");
    CHECK(player.sees("200"));
    player.tap("btn_close");
    CHECK(player.sees("江上&客=1"));
    CHECK_FALSE(player.sees("个人信息"));

    const Value lord = player.server().lastLord();
    addMoney(lord, moneySys::kGems, 200);
    const double gems = moneyOf(lord, moneySys::kGems);
    player.tap("ico_zhan_0");
    player.tap("btn_sz_5");
    player.fillIn("江上&客=1", "山中客");
    for (const char* button : {"确定", "修改", "确定"}) player.tap(button);  // the last one: to the question
    CHECK(player.sees("山中客"));
    CHECK(moneyOf(lord, moneySys::kGems) == gems - 200);
}

TEST_CASE("another portrait is chosen, and shown in the city") {
    Player player;
    const char* other = player.sees("lz_103_face") ? "lz_102_face" : "lz_103_face";
    player.tap("ico_zhan_0");
    player.tap("btn_sx_1");
    player.tap(other);
    player.tap("确定");
    CHECK_FALSE(player.sees("头像设置"));
    CHECK(player.sees(other));
}

TEST_CASE("a wrong gift code is refused, and the secret one opens the log") {
    Player player;
    player.tap("ico_zhan_0");
    player.tap("home_btn_48");
    player.tap("领取");
    CHECK(player.waitFor("礼包码无效"));
    player.fillIn("请输入礼包码", settings().errorLogCode);
    player.tap("确定");
    player.tap("领取");
    CHECK(player.sees("clear"));
}

TEST_CASE("a typed gift code stays when its answer is lost, and the next press tells what it has brought") {
    Player player;
    player.tap("ico_zhan_0");
    player.tap("home_btn_48");
    player.fillIn("请输入礼包码", "XINSHOU");
    player.tap("确定");
    player.server().trouble(serverApi::get_gifts, Trouble::Cut);
    player.tap("领取");
    REQUIRE(player.waitFor("是否重新连接"));
    player.tap("取消");
    player.wait(6);
    player.tap("领取");
    CHECK(player.waitFor("text_gxhd"));
}

TEST_CASE("a tab shows its own content, however late another's comes") {
    Player player;
    player.tap("ico_zhan_0");
    player.net().latency = 1;
    player.tap("领地信息");
    player.tap("更多信息");
    player.wait(3);
    CHECK(player.sees("领主生涯"));
    CHECK_FALSE(player.sees("守军防御"));
}

TEST_CASE("a better artifact takes the place of the worn one, and what is sold is gone") {
    Player player;
    player.tap("ico_zhan_0");
    player.tap("神器");
    player.tap("card_7_701");  // the best come first
    player.tap("open_lock");
    CHECK(player.sees("home/lock.png"));
    player.tap("card_7_701", 2);
    player.tap("装备");

    player.tap("card_7_701");
    player.tap("洗炼");
    CHECK(player.waitFor("材料已锁定"));
    player.wait(3);
    player.tap("card_7_701");
    player.tap("装备");
    player.tap("card_7_701", 2);  // what he wears now
    CHECK(player.sees("受祝福的守誓盾"));
    CHECK(player.sees("（已装备）"));

    player.tap("card_7_707");
    player.tap("出售");
    player.tap("取消");
    player.tap("card_7_707");
    player.tap("出售");
    player.tap("确定");
    CHECK_FALSE(player.sees("card_7_707"));

    player.tap("领主信息");
    player.tap("pa_ico_plus");
    player.tap("穿戴");
    player.wait(1);  // it makes him stronger, here as in the city behind
    CHECK(findOnScreen(Stage::get(), USER_DATA["t_atk"].text(), Reach::Visible).size() == 2);
}

TEST_CASE("an artifact that makes the fields yield more shows beside their yield") {
    walkTo("UserInfoCtrl_territory", [](Player& player) {
        REQUIRE(player.sees("8640/小时"));
        player.tap("pa_ico_plus", 4);
        player.wait(1);
        REQUIRE(player.sees("粮食产量"));
        player.tap("穿戴");
        player.wait(1);
        CHECK_MESSAGE(player.sees("9158/小时"), player.screen());
    });
}

TEST_CASE("several sacks at once fill the store") {
    Player player;
    const double before = USER_DATA["r_money9"]["value"].num();
    pushScreen("BuidingResListCtrl");
    player.wait(0.5);
    player.tap("btn_jia");
    CHECK(player.sees("拥有 3"));
    player.tap("批量使用");
    for (int i = 0; i < 4; ++i) player.tap("btn_jia.png");  // no more than there are
    player.tap("使用");
    CHECK(std::floor(USER_DATA["r_money9"]["value"].num()) >= before + 3000);
    CHECK_FALSE(player.sees("使用数量"));
    CHECK_FALSE(player.sees("批量使用"));
    CHECK(player.sees("购买使用"));
}

TEST_CASE("two quick taps on the last sack buy no other one") {
    Player player;
    const Value lord = player.server().lastLord();
    addItems(lord, 9101, 1 - itemsOf(lord, 9101));
    const double gems = moneyOf(lord, moneySys::kGems);
    pushScreen("BuidingResListCtrl");
    player.wait(0.5);
    player.tap("btn_jia");
    player.tap("使用");
    player.tap("购买使用");  // where the other button was a moment ago
    CHECK(moneyOf(lord, moneySys::kGems) == gems);
    player.tap("确定");
    CHECK(moneyOf(lord, moneySys::kGems) < gems);
}
