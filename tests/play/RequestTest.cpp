// Requests and their answers.
#include <doctest/doctest.h>

#include <algorithm>

#include "app/message/qvAlertManager.h"
#include "app/navigation/Leaving.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/PopCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"
#include "app/navigation/TabPopup.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvResourceManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/player/qvCacheManager.h"
#include "app/server/AppSocket.h"
#include "app/server/Endpoints.h"
#include "app/server/ReplyTables.h"
#include "base/Loop.h"
#include "base/Settings.h"
#include "constant/cacheSys.h"
#include "constant/errorCode.h"
#include "constant/eventSys.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/login.h"
#include "kit/qvButton.h"
#include "native/Cipher.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

// On an empty scene, with an endpoint "/ask" that counts.
struct Asking : Player {
    int asked = 0;
    Value parm;  // of the last question

    Asking() : Player(At::EmptyScene) {
        GUIDE_DATA = {};  // new players are led: they may not refuse anything
        server().on("/ask", [this](const Call& call) {
            ++asked;
            parm = call.parm;
            return Value::record({{"ok", 1}, {"userdata", Value::record({{"gold", asked}})}});
        });
    }
    BaseCtrl* page() { return gqvLayerManager().push(std::make_unique<PageCtrl>("TestPage")); }
    bool asksToResend() const { return sees("是否重新连接"); }
};

Value fields(std::initializer_list<std::pair<const char*, Value>> list) { return Value::record(list); }

}  // namespace

TEST_CASE("an owner asks the same thing once at a time, unless he says otherwise") {
    Asking game;
    BaseCtrl* city = game.page();
    int answers = 0;
    const auto count = [&](const Value&) { ++answers; };
    CHECK(city->sendRequest("/ask", fields({{"id", 1}, {"client_time", 1}}), count));
    CHECK_FALSE(city->sendRequest("/ask", fields({{"id", 1}, {"client_time", 2}}), count));
    CHECK(city->sendRequest("/ask", fields({{"id", 2}}), count));
    CHECK(gqvHttpRequestManager().send(0, "/ask", fields({{"id", 1}}), count));
    game.wait(1);
    CHECK(answers == 3);

    int replaced = 0;
    bool told = false;
    game.server().on("/news", [&](const Call&) {  // what has changed is told once
        return std::exchange(told, true) ? Value::record() : Value{{"userdata", {{"unread", 7}}}};
    });
    city->ask("/news", {}, [&](const Value&) { ++replaced; });
    CHECK(city->ask("/news", {}, count));
    game.wait(1);
    CHECK(answers == 4);
    CHECK(replaced == 0);
    CHECK(USER_DATA["unread"].is(7));
}

TEST_CASE("whoever does one thing at a time gives no second order before the first has its answer") {
    Asking game;
    BaseCtrl* page = game.page();
    const auto order = [&](int id) {
        return page->sendRequest("/ask", fields({{"id", id}}), {}, {}, {.oneAtATime = true});
    };
    game.net().reachable = false;
    CHECK(order(1));
    CHECK_FALSE(order(2));
    REQUIRE(game.waitFor("是否重新连接"));
    CHECK_FALSE(order(2));
    game.net().reachable = true;
    game.net().latency = 2;
    game.tap("确定");
    CHECK_FALSE(order(2));  // it is sent again
    game.wait(3);
    CHECK(order(2));
}

TEST_CASE("typed text arrives as it was typed and adds no fields") {
    Asking game;
    game.page()->sendRequest("ask", fields({{"name", "a&uid=5+% 云"}, {"list", Value::list({1})}, {"off", false}}));
    game.wait(1);
    CHECK(game.parm["name"].text() == "a&uid=5+% 云");
    CHECK_FALSE(game.parm["uid"].present());
    CHECK_FALSE(game.parm["list"].present());
    CHECK(game.parm["off"].text() == "");
    CHECK(game.parm["_verb"].text() == "1.1.1");
    CHECK_FALSE(gqvHttpRequestManager().send(0, "/ask\n", {}));
}

TEST_CASE("the server names an endpoint by its path or by its key") {
    CHECK(endpointPath("/shop/info") == "/shop/info");
    CHECK(endpointPath("shop/info") == "/shop/info");
    CHECK(endpointPath("building_queue_upspeed_shop") == serverApi::building_queue_upspeed_shop);
    CHECK(endpointPath("hero_list") == serverApi::hero_list);
    CHECK(endpointPath("login") == serverApi::login);
}

TEST_CASE("two failures wait under one question, and both are sent again") {
    Asking game;
    BaseCtrl* city = game.page();
    int answers = 0, failures = 0;
    const auto ask = [&](int id) {
        city->sendRequest(
            "/ask", fields({{"id", id}}), [&](const Value&) { ++answers; },
            [&](const Value& reply) { failures += !reply.present(); });
    };
    game.net().reachable = false;
    ask(1), ask(2);
    game.wait(0.5);
    REQUIRE(game.asksToResend());
    ask(2);  // his finger was down when the question came
    CHECK(answers + failures == 0);

    SUBCASE("sent again") {
        game.net().reachable = true;
        game.net().latency = 2;
        game.tap("确定");
        ask(2);  // he presses on until the answer comes
        game.wait(3);
        CHECK(answers == 2);
        CHECK(game.asked == 2);
    }
    SUBCASE("given up") {
        game.tap("取消");
        CHECK(failures == 2);
    }
    SUBCASE("closed") {
        game.tap("btn_close");
        CHECK(failures == 2);
    }
    SUBCASE("another dialog comes over it, then it ends with its scene") {
        gqvAlertManager().createAlertView0({.content = "别的", .buttons = {{"好"}}});
        game.tap("好");
        CHECK(game.asksToResend());
        gqvLayerManager().reInit();
        gqvSceneManager().setCurScene(std::make_unique<QVScene>("Another"));
        game.wait(1.5);
        game.net().reachable = true;
        game.tap("确定");
        game.wait(0.5);
        CHECK(game.asked == 2);
    }
    CHECK_FALSE(game.asksToResend());
}

TEST_CASE("what a page shows is asked once more after it has failed, but not for ever") {
    Asking game;
    game.server().trouble("/ask", Trouble::Status500, 1000);
    BaseCtrl* city = game.page();
    const auto ask = [city](const Value&) { city->ask("/ask"); };
    city->scope().on(kTablesCameAnew, ask);  // as a map does
    ask({});
    for (int time = 0; time < 2; ++time) {
        game.wait(5);
        REQUIRE(game.asksToResend());
        game.tap("取消");
    }
    game.wait(5);
    CHECK_FALSE(game.asksToResend());
}

TEST_CASE("of equal requests that are sent again each gets its answer") {
    Asking game;
    int answers = 0;
    game.net().reachable = false;
    for (const char* name : {"First", "Second"})
        gqvLayerManager().push(std::make_unique<PopCtrl>(name))->sendRequest("/ask", {}, [&](const Value&) {
            ++answers;
        });
    game.wait(0.5);
    REQUIRE(game.asksToResend());
    game.net().reachable = true;
    game.tap("确定");
    game.wait(0.5);
    CHECK(answers == 2);
}

TEST_CASE("whether to send again is asked above the dialog that stands, which ends with its own answer") {
    Asking game;
    gqvAlertManager().createAlertView0(
        {.content = "退出公会？", .buttons = {{"好", Value{{"action", 1}, {"url", "/ask"}}}}});
    game.net().reachable = false;
    game.tap("好");
    REQUIRE(game.waitFor("是否重新连接"));
    CHECK(game.sees("退出公会"));
    game.net().reachable = true;
    game.tap("确定");
    game.wait(1);
    CHECK(game.asked == 1);
    CHECK_FALSE(game.sees("退出公会"));
}

TEST_CASE(
    "a question that comes again while its first answer is awaited goes with the next yes, which counts for none") {
    Asking game;
    game.net().latency = 2;
    const auto ask = [] {
        gqvAlertManager().createAlertView0(
            {.content = "退出公会？", .buttons = {{"好", Value{{"action", 1}, {"url", "/ask"}}}, {"不"}}});
    };
    for (int i = 0; i < 2; ++i) {
        ask();
        game.tap("好");
        if (i == 0) game.tap("不");
    }
    CHECK_FALSE(game.sees("退出公会"));
    game.wait(3);
    CHECK(game.asked == 1);

    ask();
    for (int i = 0; i < 3; ++i) game.tap("好");  // it lies over his page until the answer is there
    CHECK(game.sees("退出公会"));
    game.wait(2);
    CHECK_FALSE(game.sees("退出公会"));
}

TEST_CASE("a wish that was given up keeps its name until its screen has closed; a question is asked anew") {
    Asking game;
    int moment = 0;
    game.page();
    const auto open = [] { return gqvLayerManager().push(std::make_unique<PageCtrl>("Shop")); };
    BaseCtrl* shop = open();
    using Way = bool (BaseCtrl::*)(std::string_view, Value, Use, std::function<void()>, RequestOptions);
    const auto wish = [&](Trouble trouble, Way way = &BaseCtrl::act) {
        game.server().trouble("/ask", trouble);
        (shop->*way)("/ask", fields({{"buy", 1}, {"client_time", ++moment}}), {}, {}, {});
        game.wait(1);
        return game.asked;
    };
    CHECK(wish(Trouble::Junk) == 1);
    CHECK(wish(Trouble::None) == 1);  // what came of it is told once more
    CHECK(wish(Trouble::None) == 2);
    CHECK(wish(Trouble::Junk) == 3);
    shop->closeSelf();
    shop = open();
    CHECK(wish(Trouble::None) == 4);
    CHECK(wish(Trouble::Junk, &BaseCtrl::ask) == 5);
    CHECK(wish(Trouble::None, &BaseCtrl::ask) == 6);
}

TEST_CASE("a tab that is left and chosen again shows its answer, and what he does there is done once") {
    struct Tabs : TabPopup {
        Tabs() : TabPopup("Tabs") { setTabs({"一", "二"}); }
        void onTab(int tab, bool) override {
            shown = answers = 0;
            ask("/ask", Value{{"tab", tab}, {"page", ++asks}}, [this, tab](const Value&) {
                shown = tab;
                ++answers;
            });
        }
        void buy() { act("/ask", {}, {}); }
        int shown = 0, asks = 0, answers = 0;
    };
    Asking game;
    auto* tabs = static_cast<Tabs*>(gqvLayerManager().push(std::make_unique<Tabs>()));
    game.wait(1);
    game.net().latency = 2;
    for (const char* tab : {"二", "一", "二"}) game.tap(tab);
    game.wait(3);
    CHECK(tabs->shown == 2);
    CHECK(tabs->answers == 1);  // he has been on this tab before

    const int before = game.asked;
    tabs->buy();
    game.tap("一");  // looks elsewhere, as nothing seems to happen
    tabs->buy();
    game.wait(3);
    CHECK(game.asked == before + 2);
    CHECK(tabs->shown == 1);
}

TEST_CASE("after a lost answer windows close and the page asks anew; once he can have read it a press is a new wish") {
    struct Market : PageCtrl {
        Market() : PageCtrl("Market") {}
        void askAnew() override {
            ask("/goods", {}, [this](const Value&) { ++shown; });
        }
        int shown = 0;
    };
    Asking game;
    game.server().on("/goods", [](const Call&) { return Value::record(); });
    auto* market = static_cast<Market*>(gqvLayerManager().push(std::make_unique<Market>()));
    const auto lose = [&](BaseCtrl& screen) {
        game.server().trouble("/ask", Trouble::Junk);
        screen.act("/ask");
        game.wait(0.5);
    };
    gqvLayerManager().push(std::make_unique<PopCtrl>("Stall"));
    lose(*gqvLayerManager().push(std::make_unique<PopCtrl>("Apple")));
    CHECK(gqvLayerManager().topLayer() == market);
    CHECK(market->shown == 1);

    gqvLayerManager().push(std::make_unique<PopCtrl>("Stall"))->doubt();
    gqvLayerManager().push(std::make_unique<PopCtrl>("Apple"));
    CHECK_FALSE(gqvLayerManager().popByName("Stall"));  // it closes as soon as he comes back to it
    CHECK(gqvLayerManager().topLayer() == market);

    game.wait(3);
    lose(*market);
    CHECK(market->shown == 3);
    const int before = game.asked;
    market->act("/ask");  // before he can have read it
    game.wait(3);
    CHECK(game.asked == before);
    lose(*market);
    game.wait(6);
    market->act("/ask");
    game.wait(1);
    CHECK(game.asked == before + 2);

    game.server().on("/refused", [](const Call&) { return fields({{"ok", 0}}); });
    BaseCtrl* form = gqvLayerManager().push(std::make_unique<PopCtrl>("Form"));
    game.net().reachable = false;
    form->act("/refused");
    REQUIRE(game.waitFor("是否重新连接"));
    game.net().reachable = true;
    game.tap("确定");
    game.wait(1);
    CHECK(gqvLayerManager().topLayer() == form);  // he has been told why, and can try something else

    BaseCtrl* page = game.page();  // shows the tables alone
    lose(*page);
    game.wait(6);
    page->act("/ask");
    game.wait(1);
    CHECK(game.asked == before + 4);
}

TEST_CASE("answers that cannot be used call the failure callback") {
    Asking game;
    BaseCtrl* city = game.page();
    for (const Trouble trouble : {Trouble::Status500, Trouble::Empty, Trouble::Junk}) {
        int failures = 0;
        game.server().trouble("/ask", trouble);
        city->sendRequest("/ask", {}, {}, [&](const Value& reply) { failures += !reply.present(); }, {.silent = true});
        game.wait(0.5);
        CHECK(failures == 1);
        CHECK_FALSE(game.asksToResend());
    }
}

TEST_CASE("nobody waits for what a refused screen has asked") {
    struct Hasty : PageCtrl {
        Hasty() : PageCtrl("TestPage") { sendRequest("/ask"); }
    };
    Asking game;
    game.page();
    CHECK(gqvLayerManager().push(std::make_unique<Hasty>()) == nullptr);
    CHECK(gqvHttpRequestManager().numberOfUrlWithLoading() == 0);
}

TEST_CASE("an answer that comes after its screen has gone still counts, after a logout it does not") {
    Asking game;
    BaseCtrl* city = game.page();
    city->sendRequest("/ask", {}, [](const Value&) { FAIL("the screen is gone"); });
    city->closeSelf();
    CHECK(gqvHttpRequestManager().numberOfUrlWithLoading() == 0);
    game.wait(1);
    CHECK(USER_DATA["gold"].is(1));

    gqvHttpRequestManager().send(0, "/ask", {});
    logoutGame();
    game.wait(1);
    CHECK(game.asked == 2);
    CHECK_FALSE(USER_DATA["gold"].present());
}

TEST_CASE("a slow answer turns the wheel after a second, and buttons still work") {
    Asking game;
    game.server().trouble("/ask", Trouble::Late);
    BaseCtrl* page = game.page();
    int taps = 0;
    page->add<qvButton>(
        Vec2{300, 300}, ButtonOptions{.size = Size{80, 40}, .text = "别的", .clickCallback = [&] { ++taps; }});
    page->sendRequest("/ask");
    game.wait(0.8);
    CHECK_FALSE(game.sees("loading_0"));
    game.wait(0.5);
    CHECK(game.sees("loading_0"));
    game.tap("别的");
    CHECK(taps == 1);
    game.wait(3);
    CHECK_FALSE(game.sees("loading_0"));
}

TEST_CASE("a login elsewhere is said, and nothing of the player is left on the login page") {
    Asking game;
    game.server().onOpen("/late", [](const Value&) { return Value::record({{"ok", errorCode::KLoginOthers}}); });
    game.page()->sendRequest("/late");
    REQUIRE(game.waitFor("您已掉线"));
    game.tap("确定");
    game.wait(3);
    CHECK_FALSE(game.sees("您已掉线"));
    for (const Value& table : {USER_DATA, QUEUE_DATA, HOMEMAP_DATA, TASK_DATA}) CHECK(table.size() == 0);
    CHECK(loginToken.empty());
    CHECK_FALSE(AppSocket::get().isConnected());
}

TEST_CASE("what the server says with a forced update is read on the login page") {
    Asking game;
    game.server().onOpen("/old", [](const Value&) {
        return *Value::parse(R"({"ok":-1,"msg":{"type":0,"content":"请更新"},"c_action":{"action":2,"url":10}})");
    });
    BaseCtrl* page = game.page();
    page->sendRequest("/old");
    page->sendRequest("/old", fields({{"again", 1}}));
    game.wait(1);
    CHECK_FALSE(game.sees("请更新"));
    REQUIRE(game.waitFor("请更新"));
    CHECK(gqvLayerManager().getCount() == 1);
}

TEST_CASE("a reply's tables are merged as the server means them, then announced in order") {
    Asking game;
    const auto merge = [](const char* json) { updateGlobalData(*Value::parse(json)); };
    merge(R"({"userdata":{"remind":{"bag":1,"task":2},"gold":5},
              "queue":{"1":{"2_0":{"id":"2_0"},"3_0":{"id":"3_0"}},"2":[{"id":7},{"id":8}]},
              "task_list":{"status":1,"list":[{"type":1,"content":[{"tid":4,"n":0}]}]},"task":{"tid":3,"status":0}})");
    std::string heard;
    Value gone;
    for (const auto event :
         {eventSys::NAME_USERDATA, eventSys::NAME_QUENEDATA, eventSys::NAME_QUENEDELDATA, eventSys::TASK_DATA,
          eventSys::TASK_LIST})
        Loop::get().events.on(event, [&, event](const Value& payload) {
            heard += std::string(event) + " ";
            if (event == eventSys::NAME_QUENEDELDATA) gone = payload;
        });
    merge(R"({"userdata":{"remind":{"bag":0}},"queue":{"1":{"3_0":{"id":"3_0"}},"2":{"1":{"id":"8"}}},
              "task_list":{"status":3,"list":[{"type":1,"content":[{"tid":4,"n":9},{"tid":5}]},{"type":2}]},
              "task":{"tid":3,"status":0}})");
    CHECK(
        heard ==
        "NEED_UPDATE_USER_DATA NEED_UPDATE_QUENE_DATA NEED_UPDATE_QUENE_DEL_DATA UPDATE_TASK_DATA UPDATE_TASK_LIST ");
    CHECK(gone.json() == R"({"1":{"2_0":{"id":"2_0"}},"2":[{"id":7}]})");
    CHECK(USER_DATA["remind"]["bag"].is(0));
    CHECK(USER_DATA["remind"]["task"].is(2));
    CHECK(USER_DATA["gold"].is(5));
    CHECK(TASK_LIST.json() == R"([{"type":1,"content":[{"tid":4,"n":9}]}])");
    CHECK(TASK_DATA["showGuide"].isFalse());
}

TEST_CASE("a kept table is good until the server names another version") {
    Asking game;
    const auto kept = [] {
        return qvCacheManager::readDataWithVersion(cacheSys::KEY_STAGE_NORMAL_VERSION, cacheSys::KEY_STAGE_NORMAL_TEXT);
    };
    CHECK(kept().version.is(0));
    qvCacheManager::saveDataWithVersion(
        *Value::parse(R"({"ser_ver":12,"list":[1,2]})"), cacheSys::KEY_STAGE_NORMAL_VERSION,
        cacheSys::KEY_STAGE_NORMAL_TEXT);
    updateGlobalData(*Value::parse(R"({"data_version":{"stage_normal":12,"stage_copy":13}})"));
    CHECK(kept().version.text() == "12");
    CHECK(kept().data["list"].size() == 2);
    updateGlobalData(*Value::parse(R"({"data_version":{"stage_normal":13}})"));
    CHECK(kept().version.is(0));
}

TEST_CASE("a battle in a reply is read, its pictures load for a second at least, and it opens") {
    Asking game;
    addScene("FightingScene", [](const Value&) { return std::make_unique<QVScene>("FightingScene"); });
    const std::string fight =
        R"({"info":{"bg":3},"team_l":[{"hero":{"ico":101},"army":{"ico":201,"race":1}},{"hero":{"ico":101}}]})";
    game.server().onOpen("/fight", [&](const Value&) {
        return Value::record(
            {{"ok", 1},
             {"fight", encryptData(fight, settings().cipherKey)},
             {"data", Value::record({{"fight_tips", "骑兵克制弓兵"}})},
             {"msg", Value::record({{"content", "不显示"}})}});
    });
    BaseCtrl* page = game.page();
    page->sendRequest("/fight", {}, [](const Value&) { CHECK_FALSE(FIGHT_DATA["info"].present()); });
    game.wait(0.9);
    CHECK(game.sees("骑兵克制弓兵"));
    CHECK(gqvSceneManager().getCureSceneName() == "EmptyScene");
    game.wait(0.5);
    CHECK(gqvSceneManager().getCureSceneName() == "FightingScene");
    CHECK(FIGHT_DATA["info"]["bg"].is(3));
    CHECK_FALSE(game.sees("不显示"));

    const auto pictures = picturesOfFight(FIGHT_DATA);
    CHECK(std::ranges::count(pictures, "card_1_101/skeleton.png") == 1);
    CHECK(std::ranges::count(pictures, "card_2_201/stand.pvr.ccz") == 1);
    CHECK(std::ranges::count(pictures, "fight/background/stage_3_1.png") == 1);
}

TEST_CASE("a scene that shows an answer asks for it, and nobody leaves before it has come") {
    Asking game;
    int shown = 0;
    addScene("AnswerScene", "/ask", [&](const Value& reply) {
        shown = reply["userdata"]["gold"].integer();
        return std::make_unique<QVScene>("AnswerScene");
    });
    const auto enter = [&](const Value& brought, const char* expected) {
        gqvSceneManager().replaceSceneWithName("AnswerScene", brought, {.parm = fields({{"id", 7}})});
        game.wait(0.5);
        CHECK(gqvSceneManager().getCureSceneName() == expected);
    };
    game.server().trouble("/ask", Trouble::Refused);
    enter({}, "EmptyScene");
    enter({}, "AnswerScene");
    CHECK(shown == 1);
    CHECK(game.parm["id"].sameText(7));
    enter(fields({{"userdata", fields({{"gold", 5}})}}), "AnswerScene");
    CHECK(shown == 5);
    CHECK(game.asked == 1);
}

TEST_CASE("a scene that cannot be built leaves the player where he is") {
    addScene("BadScene", [](const Value&) -> std::unique_ptr<QVScene> { throw std::runtime_error("broken"); });
    Player player;
    gqvSceneManager().replaceSceneWithName("BadScene");
    CHECK_THROWS(player.wait(0.1));  // the journey hears of the fault; in the game it goes to the error log
    player.wait(1);
    CHECK(player.sees("云中客"));
    player.tap("home_btn_7");
    CHECK(player.sees("任务"));
}

TEST_CASE("the clock is right although every answer of the way in was lost once") {
    Player player(Player::At::FirstStart);
    player.net().repeats = true;
    CHECK(qvdisplay::serverMilliseconds() == Loop::get().clock.wallMs());  // until one tells
    player.registerAccount();
    player.createLord();
    CHECK(qvdisplay::serverTime() == doctest::Approx(player.server().now()).epsilon(1e-9));
}
