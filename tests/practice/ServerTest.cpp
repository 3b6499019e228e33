#include <filesystem>

#include "TempFolder.h"
#include "base/Loop.h"
#include "base/WholeFile.h"
#include "constant/errorCode.h"
#include "constant/serverApi/act.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/shop.h"
#include "constant/serverApi/world.h"
#include "practice/Visitor.h"
#include "practice/server/Data.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Line.h"
#include "practice/server/Server.h"
#include "practice/server/items/Goods.h"

using namespace qv;

TEST_CASE("an account is registered once and opens only with its own password") {
    Visitor visitor;
    const Value typed = Value::record({{"username", "han.xin"}, {"password", "a&b=c+d %41"}});
    CHECK(visitor.account("reg", typed.copy())["code"].is(0));
    CHECK(visitor.account("reg", typed.copy())["code"].is(0));  // sent again after a lost answer
    CHECK(
        visitor.account("reg", Value::record({{"username", "han.xin"}, {"password", "b"}}))["msg"].text() ==
        "该账号已被注册");
    CHECK(visitor.account("login", typed.copy())["data"]["username"].text() == "han.xin");
    CHECK(!visitor.account("login", Value::record({{"username", "han.xin"}, {"password", "a"}}))["code"].is(0));

    const Value change = Value::record({{"username", "han.xin"}, {"old_pass", "a&b=c+d %41"}, {"new_pass", "新"}});
    CHECK(visitor.open(visitor.settings.apiBase + "login/modify_pass", change)["code"].is(0));
    CHECK(!visitor.account("login", typed.copy())["code"].is(0));

    const Value quick = visitor.account("reg/quick", Value::record({{"username", ""}}))["data"];
    CHECK(visitor.account("reg", quick.copy())["code"].is(0));
    CHECK(!visitor.open(visitor.settings.apiBase + "login", quick)["code"].is(0));  // unsigned
}

TEST_CASE("a new lord enters the game and is the same after a restart") {
    const auto file = std::filesystem::temp_directory_path() / "qv-practice-world.json";
    std::filesystem::remove(file);
    const Settings settings = Settings::random(8410, 8411);
    Value user;
    std::string token;
    {
        Visitor visitor(file, settings);
        visitor.user = visitor.account("reg", Value::record({{"username", "tester"}, {"password", "1"}}))["data"];
        visitor.token = visitor.chooseServer()["token"].text();
        const Value first = visitor.login();
        CHECK(first["reg"].is(1));
        CHECK(first["ico"]["2"].size() == 4);
        const auto create = [&](const char* name) {
            return visitor.ask(
                serverApi::createrole,
                visitor.signedDevice(Value::record({{"nickname", name}, {"race", 2}, {"cid", 203}})));
        };
        CHECK(!create("")["ok"].is(1));
        CHECK(create("寒江")["userdata"]["nickname"].text() == "寒江");
        user = visitor.user, token = visitor.token;
    }
    Visitor visitor(file, settings);
    visitor.user = user, visitor.token = token;
    CHECK(visitor.ask(serverApi::main_index)["userdata"]["race"].is(2));

    visitor.token = visitor.chooseServer()["token"].text();  // on another device
    CHECK(visitor.login()["userdata"]["nickname"].text() == "寒江");
    visitor.token = token;
    CHECK(visitor.ask(serverApi::main_index)["ok"].is(errorCode::KLoginOthers));
    std::filesystem::remove(file);
}

TEST_CASE("whoever knows only the number of an account cannot play its lord") {
    Visitor visitor;
    visitor.begin();
    const Value owner = visitor.user;
    for (const Value& token : {Value(), Value(""), Value("guessed")}) {
        visitor.user = Value{{"id", owner["id"]}, {"token", token}};
        CHECK_FALSE(visitor.chooseServer()["token"].present());
    }
    CHECK(visitor.ask(serverApi::main_index)["ok"].is(1));  // the owner has noticed nothing
}

TEST_CASE("requests with a wrong signature or an unknown token change nothing") {
    Visitor visitor;
    visitor.begin();
    Value forged = Value::record({{"token", visitor.token}, {"_ak", "12345678_1"}, {"_sid", 1}});
    CHECK(visitor.open("/main/index", forged)["ok"].is(0));
    CHECK(visitor.open("/main/index")["ok"].is(0));
    visitor.token = "unknown";
    CHECK(visitor.ask(serverApi::main_index)["ok"].is(errorCode::KForceUpdate));
}

TEST_CASE("what lies behind a closed door is refused with the door's own words") {
    Visitor visitor;
    visitor.settled = false;
    visitor.begin();
    const std::pair<std::string_view, const char*> doors[] = {
        {serverApi::split_submit, "5"},
        {serverApi::world_init_map, "21"},
        {serverApi::world_movehome, "21"},
        {serverApi::act_luopan_go, "27"},
        {serverApi::build_science_main_panel, "8"},
        {serverApi::do_refresh_hero, "6"},
        {serverApi::army_do_army_cure_money, "11"},
        {serverApi::buy_arena_fight_once, "7"},
        {serverApi::shop_do_war_market_x_refresh, "18"}};
    for (const auto& [request, door] : doors)
        CHECK(visitor.ask(request)["msg"]["content"].same(visitor.server.lastLord()["homemap"][door]["tips"]));
}

TEST_CASE("an award shows heroes first, and short words wait until nothing lies over them") {
    Visitor visitor;
    visitor.begin();
    visitor.server.on("/test/gift", [](Call& call) {
        tell(call, "喝彩");
        giveGoods(call, Value::list({Value::list({9001, 1}), Value::list({"hero", 101})}));
        return Value();
    });
    const Value won = visitor.ask("/test/gift"), next = visitor.ask(serverApi::randname);
    CHECK(won["award"]["list"].at(0)["cid"].is(101));
    CHECK(won["msgs"].size() == 0);
    CHECK(next["msgs"].at(0)["content"].text() == "喝彩");
}

TEST_CASE("names never run out, and nobody has a lord on a server that does not exist") {
    Visitor visitor;
    visitor.begin();
    const Value names = practiceData("names");
    for (const Value& family : names["family"].rows())
        for (const Value& given : names["given"].rows()) {
            Value other = Value{{"userdata", {{"nickname", family.text() + given.text()}}}};
            visitor.server.world().lords().set(family.text() + given.text(), other);
        }
    CHECK(visitor.ask(serverApi::randname)["data"]["nickname"].text().find_first_of("0123456789") != std::string::npos);
    CHECK(visitor.server.lordKey(Value{{"token", visitor.token}, {"_sid", 99}}).empty());
}

TEST_CASE("every failure can be played on demand, and only as often as asked") {
    Visitor visitor;
    visitor.begin();
    Loop loop(visitor.clock);
    DirectNet net(visitor.server);
    const struct {
        Trouble trouble;
        int status;
        const char* body;
        double seconds;
    } cases[] = {
        {Trouble::Status500, 500, "", 0.1},
        {Trouble::Empty, 200, "", 0.1},
        {Trouble::Junk, 200, "{\"ok\":1,\"data\":", 0.1},
        {Trouble::Cut, 0, nullptr, 0.1},
        {Trouble::Late, 200, "{\"ok\":0,", 3.1},
        {Trouble::NoAnswer, 0, nullptr, 30.1},
    };
    for (const auto& [trouble, status, body, seconds] : cases) {
        std::optional<HttpReply> reply;
        visitor.server.trouble("/main/index", trouble);
        net.post("http://127.0.0.1/main/index", "", [&](const HttpReply& arrived) { reply = arrived; });
        loop.timers.advance(seconds - 0.1);
        CHECK(!reply);
        loop.timers.advance(0.1);
        REQUIRE(reply);
        CHECK(reply->status == status);
        CHECK(reply->body.has_value() == (body != nullptr));
        if (body) CHECK(reply->body->starts_with(body));
    }
    net.abort(net.post("/main/index", "", [](const HttpReply&) { FAIL("an aborted request was answered"); }));
    loop.timers.advance(100);
    CHECK(visitor.ask(serverApi::main_index)["ok"].is(1));
}

TEST_CASE("the long connection logs in, answers and carries pushes") {
    Visitor visitor;
    const int uid = static_cast<int>(visitor.begin()["userdata"]["uid"].num());
    const auto packet = [](int type, const std::string& body) {
        const std::size_t size = body.size() + 8;
        std::string head{0, 0, static_cast<char>(size >> 8), static_cast<char>(size)};
        return head + std::string{0, 0, static_cast<char>(type >> 8), static_cast<char>(type)} + body;
    };
    const auto line = visitor.server.connect();
    const std::string login = packet(
        serverApi::socket_login, "{\"Uid\":\"" + std::to_string(uid) + "\",\"Token\":\"" + visitor.token + "\"}");
    line->receive(login.substr(0, 11));
    CHECK(line->take().empty());
    line->receive(login.substr(11) + packet(serverApi::socket_ping, "{\"t\":1}"));
    const std::string welcome = line->take();  // between the two, the news of the day
    CHECK(welcome.starts_with(packet(serverApi::socket_login_back, "{}")));
    CHECK(welcome.ends_with(packet(serverApi::socket_ping_back, "{}")));

    visitor.server.send(
        uid, serverApi::socket_userData_back, Value::record({{"userdata", Value::record({{"v_money1", 9}})}}));
    CHECK(line->take() == packet(serverApi::socket_userData_back, "{\"userdata\":{\"v_money1\":9}}"));

    line->receive(std::string("\xFF\xFF\xFF\xFF\0\0\0\0", 8));
    CHECK(!line->isOpen());
}

TEST_CASE("a damaged world is not begun anew over all its lords") {
    const TempFolder folder;
    const auto file = folder.path() / "world.json";
    REQUIRE(writeWholeFile(file, "{\"lords\": {"));
    CHECK_THROWS(Visitor(file.string()));
    CHECK(readWholeFile(file) == "{\"lords\": {");
}
