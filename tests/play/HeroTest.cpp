// Heroes: the list, and the pop-up in which they are trained.
#include <doctest/doctest.h>

#include <array>
#include <set>

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/others.h"
#include "engine/Stage.h"
#include "play/Company.h"
#include "play/OnScreen.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"

using namespace qv;

namespace {

HeroFunctionCtrl& training() { return *dynamic_cast<HeroFunctionCtrl*>(gqvLayerManager().topLayer()); }
std::string shownHero() { return training().getCurHeroData()["bid"].text(); }

void openFirstHero(Player& player) {
    player.tap("home_btn_1.");
    player.wait(0.5);
    player.tap("资质");
    player.wait(0.5);
}

}  // namespace

TEST_CASE("the arrows lead on where the loaded heroes end, and around") {
    Player player;
    gather(player, 14);  // the list has loaded 12 of them when it opens
    openFirstHero(player);
    const std::string first = shownHero();
    player.tap("btn_nx", 1);
    const std::string twelfth = shownHero();
    std::set<std::string> others{twelfth};
    for (int i = 0; i < 2; ++i) {
        player.tap("btn_nx", 2);
        player.wait(0.5);
        others.insert(shownHero());
    }
    CHECK(others.size() == 3);
    CHECK_FALSE(others.contains(first));
    player.tap("btn_nx", 2);
    CHECK(shownHero() == first);
}

TEST_CASE("the arrows turn the tabs' red dots to the next hero, also among the skills") {
    Player player;
    gather(player);
    openFirstHero(player);
    const auto dots = [] { return findOnScreen(Stage::get(), "pa_redpoint", Reach::Visible).size(); };
    std::set<std::size_t> all;
    player.tap("技能");
    for (int hero = 0; hero < 6; ++hero) {
        player.tap("btn_nx", 2);
        const std::size_t here = dots();
        player.tap("资质");
        player.tap("技能");
        CHECK(dots() == here);
        all.insert(here);
    }
    CHECK(all.size() > 1);
}

TEST_CASE("a class that is left and chosen again shows its heroes") {
    Player player;
    player.tap("home_btn_1.");
    player.wait(0.5);
    player.net().latency = 1;
    for (const char* tab : {"法师", "射手", "法师"}) player.tap(tab);
    player.wait(3);
    CHECK(player.sees("海伦娜"));
    CHECK_FALSE(player.sees("艾琳"));
}

TEST_CASE("potions make a hero grow, once for two quick taps, and the list knows") {
    Player player;
    gather(player, 0);
    openFirstHero(player);
    player.tap("升级");
    player.wait(0.5);
    player.tap("自动选择");
    CHECK(player.sees("10/10"));
    player.tap("重置");
    CHECK_FALSE(player.sees("10/10"));
    player.tap("升级", 2);
    CHECK(player.sees("请先选择要使用的经验瓶"));
    player.tap("0/22");
    player.tap("1/22");
    const double before = training().getCurHeroData()["t_atk"].num();
    player.net().latency = 2;
    player.tap("升级", 2);
    player.tap("2/22");  // chosen too late for this order
    player.tap("升级", 2);
    player.tap("btn_back");  // the answer counts all the same
    player.wait(3);
    const Value lord = player.server().lastLord();
    CHECK(lord["deeds"]["use"].num() == 2);
    CHECK(player.sees(std::to_string(heroPower(lord, heroesOf(lord).front()))));
    player.net().latency = 1;
    player.tap("资质");
    player.wait(2);
    CHECK(training().getCurHeroData()["t_atk"].num() > before);
    player.tap("升级");
    player.wait(2);
    CHECK(player.sees("0/20"));
}

TEST_CASE("points of aptitude give what the page has promised") {
    Player player;
    for (const Value& hero : heroesOf(player.server().lastLord())) Value(hero).set("spare", 9);
    openFirstHero(player);
    player.tap("资质");
    player.wait(0.5);
    const auto attack = [] {
        for (const Value& line : training().getCurHeroData()["base_info"].rows())
            if (line["attr_key"].sameText("natk")) return line["content"].num();
        return 0.0;
    };
    for (int time = 0; time < 3; ++time) {
        const double before = attack();
        for (int point = 0; point < 3; ++point) player.tap("btn_info_jia", 2);  // strength
        std::vector<Found> promises = findOnScreen(Stage::get(), "+", Reach::Visible);
        std::erase_if(promises, [](const Found& one) { return !one.isText || one.middle.x > 480; });
        REQUIRE(promises.size() >= 1);
        const double promised = std::stod(promises.front().content.substr(1));
        player.tap("确认");
        player.wait(0.5);
        CHECK(attack() == before + promised);
    }
}

TEST_CASE("each quick tap on a potion takes one more, though a hand points at the next step") {
    Player player;
    gather(player, 0);
    GUIDE_DATA =
        Value::parse(R"({"hero_levelup": {"content1": "选一瓶药水，再点升级", "parm": {"force": 0}}})").value();
    openFirstHero(player);
    player.tap("升级");
    player.wait(1);
    REQUIRE(player.sees("选一瓶药水"));
    const Vec2 potion = findOnScreen(Stage::get(), "0/22", Reach::Visible).at(0).middle;
    for (int taps = 0; taps < 4; ++taps) {
        Stage::get().touchBegan(1, potion);
        player.wait(0.06);
        Stage::get().touchEnded(1, potion);
        player.wait(0.1);
    }
    CHECK(player.sees("4/22"));
}

TEST_CASE("an answer that comes after the player has gone on draws nothing on another tab") {
    Player player;
    gather(player, 0);
    openFirstHero(player);
    player.tap("升级");
    player.wait(0.5);
    player.tap("自动选择");
    player.net().latency = 1;
    player.tap("升级", 2);
    player.tap("技能");
    player.wait(4);
    CHECK(player.sees("2星后可以修炼绝技"));
    CHECK_FALSE(player.sees("点击选择经验药水"));
    player.tap("升级");
    player.tap("进阶");  // its own answer comes last, that of the tab before is dropped
    player.wait(3);
    CHECK(player.sees("需要的材料"));
    CHECK_FALSE(player.sees("点击选择经验药水"));
}

TEST_CASE("what is bought for a hero who lacks it is on his page at once, and what was chosen there stays chosen") {
    for (const auto& [tab, train, goods, owned] :
         {std::array{"资质", "培养", "洗髓丹", "9"}, std::array{"技能", "修炼", "修炼笔记", "9"},
          std::array{"进阶", "btn_bz_1", "进阶石", "9/4"}}) {
        CAPTURE(std::string(tab));
        Player player;
        gather(player);
        const Value lord = player.server().lastLord();
        for (Value hero : heroesOf(lord)) hero.set("star", 2);
        for (const int thing : {9510, 9520, 9530}) addItems(lord, thing, -itemsOf(lord, thing));
        openFirstHero(player);
        player.tap(tab);
        player.tap(train);
        player.tap("去购买");
        player.tap(goods);
        for (int more = 0; more < 8; ++more) player.tap("btn_jia.");
        player.tap("购买");
        for (int window = 0; window < 2; ++window) player.tap("btn_close");
        const std::vector<Found> numbers = findOnScreen(Stage::get(), owned, Reach::Visible);
        CHECK((numbers.size() == 1 && numbers.front().content == owned));
    }
    Player player;
    gather(player);
    openFirstHero(player);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        addMoney(call.lord, "1", -moneyOf(call.lord, "1"));
        return Value();
    });
    player.tap("升级");
    player.tap("自动选择");
    player.tap("升级", 2);
    player.tap("补充");
    player.tap("购买使用");
    player.tap("确定");
    player.tap("btn_close");
    CHECK(findOnScreen(Stage::get(), "10000", Reach::Visible).size() == 2);  // in the city, and here
    CHECK(player.sees("10/10"));
}

TEST_CASE("free points are spread over the aptitudes, taken back, and confirmed") {
    Player player;
    gather(player, 0);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (Value hero : heroesOf(call.lord)) hero.set("spare", 3);
        return Value();
    });
    openFirstHero(player);
    player.tap("资质");
    player.wait(0.5);
    const double before = training().getCurHeroData()["qty"].num();
    for (int i = 0; i < 4; ++i) player.tap("btn_info_jia.");
    CHECK(player.sees("+3"));
    CHECK_FALSE(player.sees("+4"));
    player.tap("取消");
    CHECK_FALSE(player.sees("+3"));
    player.tap("btn_info_jia.", 3);
    player.tap("btn_info_jia.", 1);
    player.tap("确认");
    player.wait(0.5);
    CHECK(training().getCurHeroData()["qty"].num() == before + 2);
    CHECK_FALSE(player.sees("确认"));
}

TEST_CASE("the server leads to the aptitudes, with what they show or without it") {
    Player player;
    openFirstHero(player);
    Value answer =
        Value{{"ok", 1}, {"data", {{"qty", 412}, {"remain", 3}}}, {"c_action", {{"action", 2}, {"url", 71}}}};
    player.server().trouble(serverApi::role_skill_train_info, answer);
    player.tap("技能");
    player.wait(0.5);
    CHECK(player.sees("412"));
    player.tap("装备");
    answer.set("c_action", Value{{"action", 2}, {"url", 70}});
    player.server().trouble(serverApi::card_upgrade_info, answer);
    player.tap("升级");
    player.wait(0.5);
    CHECK(player.sees("总资质"));
    CHECK_FALSE(player.sees("412"));
}

TEST_CASE("a hero puts on the best and takes everything off") {
    Player player;
    openFirstHero(player);
    CHECK_FALSE(player.sees("一键卸下"));
    player.tap("一键装备");
    player.wait(0.5);
    REQUIRE(player.sees("一键卸下"));
    player.tap("btn_y_yjqh");
    player.wait(0.5);
    player.tap("确定");
    CHECK(player.waitFor("共强化", 3));
    player.wait(4);
    player.tap("card_3_");
    player.wait(0.5);
    CHECK(player.sees("更换"));
    player.tap("卸下");
    player.wait(0.5);
    CHECK_FALSE(player.sees("更换"));  // what was looked at has gone
    if (player.sees("一键卸下")) player.tap("一键卸下");
    player.wait(0.5);
    CHECK_FALSE(player.sees("一键卸下"));
}

TEST_CASE("the list offers no hero what another one has just put on, however its player came back there") {
    Player player;
    openFirstHero(player);
    SUBCASE("before the answer") {
        player.net().delays = [] { return 1.0; };
        player.tap("一键装备");
        player.tap("btn_back");
        player.net().delays = {};
        player.wait(2);
    }
    SUBCASE("as it got lost") {
        player.server().trouble(serverApi::card_do_active_equip_auto, Trouble::Cut);
        player.tap("一键装备");
        REQUIRE(player.waitFor("是否重新连接"));
        player.tap("取消");
        player.wait(6);
    }
    REQUIRE(gqvLayerManager().topLayer()->name() == "HeroListCtrl");
    const auto offers = [] { return findOnScreen(Stage::get(), "pa_ico_plus", Reach::Visible).size(); };
    const std::size_t seen = offers();
    player.tap("射手");
    player.tap("全部");
    player.wait(0.5);
    CHECK(seen == offers());
}

TEST_CASE("strengthening that is refused leaves the other buttons alive") {
    Player player;
    openFirstHero(player);
    player.tap("一键装备");
    player.wait(0.5);
    player.tap("card_3_");
    player.wait(0.5);
    player.server().trouble(serverApi::card_do_upequip_auto, refuse("金币不足"));
    player.tap("btn_y_yjqh");
    player.wait(2);
    player.tap("一键卸下");
    player.wait(0.5);
    CHECK_FALSE(player.sees("一键卸下"));
}

TEST_CASE("two quick taps give a hero one star") {
    Player player;
    gather(player, 0);
    openFirstHero(player);
    player.tap("进阶");
    player.wait(0.5);
    player.net().latency = 1;  // the second tap comes before the first one's answer
    player.tap("进阶", 2);
    player.tap(Vec2{738, 71});
    player.wait(2);
    CHECK(training().getCurHeroData()["star"].is(2));
}

TEST_CASE("another hero goes for a hero's next star, and is gone from the arrows") {
    Player player;
    gather(player, 14);  // the list has loaded 12 of them when it opens
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (Value hero : heroesOf(call.lord)) hero.set("star", 3);
        return Value();
    });
    openFirstHero(player);
    player.tap("进阶");
    player.wait(0.5);
    player.tap("进阶", 2);
    CHECK(player.waitFor("请选择一位未上阵的英雄作为材料", 2));
    player.wait(2);
    player.tap("选择材料");
    player.wait(0.5);
    REQUIRE(player.sees("选择英雄"));
    player.tap("雷蒙");
    player.tap("确定");
    player.wait(0.5);
    const int stones = itemsOf(player.server().lastLord(), kStarStone);
    player.tap("进阶", 2);
    REQUIRE(player.sees("雷蒙会为此离开"));
    player.tap("确定");
    player.wait(2);
    CHECK(training().getCurHeroData()["star"].is(4));
    CHECK(itemsOf(player.server().lastLord(), kStarStone) == stones);  // his own stars pay for it
    player.tap(Vec2{568, 40});                                         // past what he leaves behind
    std::set<std::string> left;
    for (int i = 0; i < 14; ++i) {
        left.insert(shownHero());
        player.tap("btn_nx", 2);
    }
    CHECK(left.size() == 13);
}

TEST_CASE("while a great attack is trained, the page that explains another star stays open") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (Value hero : heroesOf(call.lord)) hero.set("star", 2);
        addItems(call.lord, kSkillNotes, 10);
        return Value();
    });
    openFirstHero(player);
    player.tap("技能");
    player.wait(0.5);
    player.tap("下一星级");
    REQUIRE(player.sees("被动"));
    player.tap("修炼");
    player.wait(0.5);
    CHECK(player.sees("2级"));  // on the ring
    CHECK(player.sees("被动"));
}

TEST_CASE("whoever waits for the army's numbers can leave") {
    Player player;
    player.server().trouble(serverApi::army_my_army_data, Trouble::NoAnswer);
    pushScreen("AramyInfoCtrl");
    player.wait(1);
    player.tap("btn_close");
    CHECK(gqvLayerManager().topLayer()->name() == "HomeMapCtrl");
}

TEST_CASE("a hero takes a post of the council and leaves it again") {
    Player player;
    enterCouncil(player);
    CHECK(player.sees("还没有英雄任职"));
    player.tap("pa_ico_plus");
    player.wait(0.5);
    player.tap("任命");
    player.wait(0.5);
    CHECK_FALSE(player.sees("选择英雄"));
    CHECK_FALSE(player.sees("还没有英雄任职"));
    player.tap("card_1_");
    player.wait(0.5);
    player.tap("卸任");
    player.wait(0.5);
    CHECK(player.sees("还没有英雄任职"));
    player.tap("btn_back");
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("the council shows who has taken a post, though the answer is lost") {
    Player player;
    enterCouncil(player);
    player.tap("pa_ico_plus");
    player.wait(0.5);
    player.server().trouble("*", Trouble::Cut);
    player.tap("任命");
    REQUIRE(player.waitFor("是否重新连接"));
    player.tap("取消");
    player.wait(2);
    CHECK_FALSE(player.sees("还没有英雄任职"));
}

TEST_CASE("the tutorial leads to a hero's next level, and locks nobody out when an answer fails") {
    constexpr Vec2 kSkills{1090, 230}, kBack{1091, 595};
    Player player;
    gather(player, 0);
    GUIDE_DATA.set("hero_levelup", Value{{"content1", "给他喝一瓶"}});
    pushScreen("HeroListCtrl");
    player.wait(0.5);
    player.tap(Vec2{1030, 200});  // a tab, which cannot be touched now
    player.tap("card_1_");
    player.wait(0.5);
    player.tap(kSkills);
    player.server().trouble(serverApi::card_upgrade_info, refuse("稍后再来"));
    player.tap("升级");
    player.wait(2);
    player.tap(kSkills);
    player.wait(0.5);
    CHECK(player.sees("2星后可以修炼绝技"));

    player.tap("升级");
    player.wait(0.5);
    CHECK(player.sees("给他喝一瓶"));
    player.tap(kSkills);
    player.tap("0/22");
    player.wait(0.1);
    GUIDE_DATA.set("hero_levelup", Value{{"parm", {{"award_status", 1}}}});
    player.tap("升级", 2);
    player.wait(0.5);
    CHECK(player.sees("0/21"));
    player.tap(kSkills);
    player.wait(0.5);
    CHECK(player.sees("2星后可以修炼绝技"));  // the hand shows the way back, but he may look around
    player.tap(kBack);
    player.wait(0.5);
    CHECK(player.sees("英雄列表"));
}
