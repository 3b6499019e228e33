#include <doctest/doctest.h>

#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/others.h"
#include "practice/Visitor.h"
#include "practice/server/Data.h"
#include "practice/server/Line.h"
#include "practice/server/Stock.h"

using namespace qv;

TEST_CASE("what happens to a lord reaches him at once when he is connected, else with his next reply") {
    Visitor visitor;
    const std::string uid = visitor.begin()["userdata"]["uid"].text();
    const auto command = [&](const std::string& words) { return visitor.open("http://localhost/practice/" + words); };
    CHECK(command("give/3/50")["ok"].is(1));
    const Value next = visitor.ask(serverApi::randname);
    CHECK(next["userdata"]["v_money3"].num() == 350);
    CHECK(next["award"]["list"].size() == 1);
    CHECK(!visitor.ask(serverApi::randname)["award"].present());
    command("give/13/2");  // gems for equipment have small numbers, too
    CHECK(visitor.ask(serverApi::randname)["award"]["list"].at(0)["num"].is(2));
    CHECK(itemsOf(visitor.server.lastLord(), 13) == 2);

    const auto line = visitor.server.connect();
    const std::string login = "{\"Uid\":\"" + uid + "\",\"Token\":\"" + visitor.token + "\"}";
    line->receive(std::string{0, 0, 0, static_cast<char>(login.size() + 8), 0, 0, 3, static_cast<char>(0xE9)} + login);
    line->take();
    command("show/warning");
    CHECK(line->take().find("\"war_warning\":2") != std::string::npos);
    command("show/award");  // only replies can bring awards
    CHECK(visitor.ask(serverApi::randname)["award"]["list"].size() == 3);

    command("pieces/5");
    command("show/toast");
    CHECK(line->take().size() == 5);
    command("cut");
    CHECK(!line->isOpen());
}

TEST_CASE("the game itself can ask for every message and failure") {
    Visitor visitor;
    visitor.begin();
    const auto typed = [&](const std::string& code) {
        return visitor.ask(serverApi::get_gifts, Value::record({{"cardno", code}}));
    };
    for (const std::string& name : practiceData("messages").keys())
        if (name != "about") CHECK_MESSAGE(typed("/show " + name)["ok"].is(1), name);
    CHECK(typed("/code -6 main index")["ok"].is(1));
    CHECK(visitor.ask(serverApi::main_index)["ok"].is(-6));
    CHECK(visitor.ask(serverApi::main_index)["ok"].is(1));
    CHECK(typed("/trouble junk")["ok"].is(1));
    CHECK(!visitor.ask(serverApi::randname).present());
    CHECK(typed("XINSHOU")["award"]["list"].size() == 4);
    CHECK(!typed("XINSHOU")["ok"].is(1));
    CHECK(!typed("无此码")["ok"].is(1));
}
