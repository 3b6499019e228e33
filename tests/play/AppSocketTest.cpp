// The long connection.
#include <doctest/doctest.h>

#include "app/navigation/PageCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/AppSocket.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/shop.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"

using namespace qv;

namespace {

struct Connected : Player {
    Connected() : Player(At::EmptyScene) {
        AppSocket::get().connect();
        wait(1);
        REQUIRE(AppSocket::get().isLogined());
    }
    void push(int type, const char* json) {
        server().send(static_cast<int>(USER_DATA["uid"].whole()), type, *Value::parse(json));
    }
};

}  // namespace

TEST_CASE("pushes reach the tables and the screens, in pieces or not, and none is lost") {
    Connected game;
    BaseCtrl* page = gqvLayerManager().push(std::make_unique<PageCtrl>("TestPage"));
    std::string heard;
    page->onPush(serverApi::socket_wordlobby_back, [&](const Value& body) { heard += body["n"].text(); });
    game.server().pieceLength = 7000;
    const std::string large = R"({"n":1,"long":")" + std::string(200'000, 'x') + "\"}";
    game.push(serverApi::socket_wordlobby_back, large.c_str());
    game.push(serverApi::socket_wordlobby_back, R"({"n":2})");
    game.push(serverApi::socket_userData_back, R"({"userdata":{"v_money1":9}})");
    game.wait(2);
    CHECK(heard == "12");
    CHECK(USER_DATA["v_money1"].is(9));

    page->closeSelf();
    game.push(serverApi::socket_wordlobby_back, R"({"n":3})");
    game.wait(1);
    CHECK(heard == "12");
}

TEST_CASE("however much others talk, news do not wait behind it") {
    Connected game;
    for (int i = 0; i < 500; ++i) game.push(serverApi::socket_wordlobby_back, R"({"data":{"msg":"x"}})");
    game.push(serverApi::socket_userData_back, R"({"userdata":{"v_money1":9}})");
    game.wait(0.1);
    CHECK(USER_DATA["v_money1"].is(9));
}

TEST_CASE("a cut connection is made again and begins with a login") {
    Connected game;
    game.net().reachable = false;
    game.server().cutConnections();
    game.wait(3);
    CHECK_FALSE(AppSocket::get().isConnected());
    game.net().reachable = true;
    game.wait(5);
    game.push(serverApi::socket_unionWar, R"({"guild":1,"mass_qid":5})");
    game.wait(1);
    CHECK(GUILD_WAR_QUE.json() == "[5]");
    CHECK(USER_DATA["remind"]["guild"].is(1));
    game.push(serverApi::socket_unionWar, R"({"guild":0,"mass_qid":5})");  // it sets out
    game.wait(1);
    CHECK(USER_DATA["remind"]["guild"].is(0));
}

TEST_CASE("what the server sent just before the line broke still counts") {
    Connected game;
    BaseCtrl* page = gqvLayerManager().push(std::make_unique<PageCtrl>("TestPage"));
    std::string heard;
    page->onPush(serverApi::socket_wordlobby_back, [&](const Value& body) { heard += body["n"].text(); });
    for (const char* packet : {R"({"n":1})", R"({"n":2})", R"({"n":3})"})
        game.push(serverApi::socket_wordlobby_back, packet);
    game.server().cutConnections();
    game.wait(1);
    CHECK(heard == "123");
    game.wait(2);
    CHECK(AppSocket::get().isConnected());
}

TEST_CASE("a server that ends every line is tried more and more seldom") {
    Connected game;
    int asked = 0;
    game.server().afterRequest([&asked](const Call&) { ++asked; });
    double stands = 0.02;
    SUBCASE("instead of answering the login") { game.server().pieceLength = 1; }
    SUBCASE("after answering it") { stands = 0.2; }
    for (double left = 60; left > 0; left -= stands) {
        game.server().cutConnections();
        game.wait(stands);
    }
    CHECK(asked > 0);
    CHECK(asked <= 10);
    game.server().pieceLength = 1 << 20;
    game.wait(60);
    CHECK(AppSocket::get().isConnected());
}

TEST_CASE("on a bad network the line stands again at once, however often it breaks") {
    Connected game;
    for (int breaks = 0; breaks < 10; ++breaks) {
        game.server().cutConnections();
        game.wait(2);
        REQUIRE(AppSocket::get().isConnected());
        game.wait(18);
    }
}

TEST_CASE("an order is carried out once, however often the line breaks before he lets it be sent again") {
    Player player;
    const Value lord = player.server().lastLord();
    const double gems = moneyOf(lord, moneySys::kGems);
    player.tap("home_btn_6");
    player.tap("加速道具");
    player.tap("加速1分钟");
    player.server().trouble(serverApi::shop_buy, Trouble::Cut);
    player.tap("购买");
    REQUIRE(player.waitFor("是否重新连接"));
    for (int breaks = 0; breaks < 12; ++breaks) {
        player.server().cutConnections();
        player.wait(15);
    }
    player.tap("确定");
    CHECK(moneyOf(lord, moneySys::kGems) == gems - 2);
}

TEST_CASE("who is logged out by a login elsewhere hears of it without asking") {
    Connected game;
    Server& server = game.server();
    Call call = server.callOf(server.world().lord(USER_DATA["uid"]));
    server.enter(call, server.admit("journey"));
    CHECK(game.waitFor("您已掉线"));
}

TEST_CASE("half a packet of a broken line does not spoil the next line") {
    Connected game;
    game.server().pieceLength = 5;
    game.push(serverApi::socket_wordlobby_back, R"({"n":1,"text":"0123456789012345678901234567890123456789"})");
    game.wait(0.1);
    game.net().reachable = false;
    game.server().cutConnections();
    game.wait(1);
    game.server().pieceLength = 1 << 20;
    game.net().reachable = true;
    game.wait(3);
    game.push(serverApi::socket_userData_back, R"({"userdata":{"v_money1":9}})");
    game.wait(1);
    CHECK(USER_DATA["v_money1"].is(9));
}

TEST_CASE("what happened while the line was cut is known as soon as it stands again") {
    Connected game;
    const Value lord = game.server().world().lord(USER_DATA["uid"]);
    game.net().reachable = false;
    game.server().cutConnections();
    game.wait(2);
    game.server().happen(lord, [](Call& call) { return addMoney(call.lord, "3", 77), Value(); });
    REQUIRE(USER_DATA["v_money3"].num() != moneyOf(lord, "3"));
    game.net().reachable = true;
    game.wait(4);
    CHECK(USER_DATA["v_money3"].num() == moneyOf(lord, "3"));
}
