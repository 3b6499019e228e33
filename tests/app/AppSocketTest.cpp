// The long connection, against the practice server.
#include <doctest/doctest.h>

#include "app/Game.h"
#include "app/constant/serverApi.h"
#include "app/socket/AppSocket.h"

using namespace qv;

TEST_CASE("pushes reach the tables and the screens, in pieces or not, and none is lost") {
    Game game;
    const int uid = game.enter();
    AppSocket::get().connect();
    game.wait(1);
    REQUIRE(AppSocket::get().isLogined());

    BaseCtrl* city = game.page();
    std::string heard;
    city->onPush(serverApi::socket_wordlobby_back, [&](const Value& body) { heard += body["n"].text(); });
    game.server.pieceLength = 7000;
    game.server.send(uid, serverApi::socket_wordlobby_back,
                     Value::record({{"n", 1}, {"long", std::string(200'000, 'x')}}));
    game.server.send(uid, serverApi::socket_wordlobby_back, Value::record({{"n", 2}}));
    game.server.send(uid, serverApi::socket_userData_back, *Value::parse(R"({"userdata":{"v_money1":9}})"));
    game.wait(2);
    CHECK(heard == "12");
    CHECK(USER_DATA["v_money1"].is(9));

    city->closeSelf();
    game.server.send(uid, serverApi::socket_wordlobby_back, Value::record({{"n", 3}}));
    game.wait(1);
    CHECK(heard == "12");
}

TEST_CASE("a cut connection is made again and begins with a login") {
    Game game;
    const int uid = game.enter();
    AppSocket::get().connect();
    game.wait(1);
    game.net.reachable = false;
    game.server.cutConnections();
    game.wait(3);
    CHECK_FALSE(AppSocket::get().isConnected());
    game.net.reachable = true;
    game.wait(2);
    game.server.send(uid, serverApi::socket_unionWar, Value::record({{"guild", 1}, {"mass_qid", 5}}));
    game.wait(1);
    CHECK(GUILD_WAR_QUE.json() == "[5]");
    CHECK(USER_DATA["remind"]["guild"].is(1));
}
