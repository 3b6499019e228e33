#include <doctest/doctest.h>

#include <algorithm>

#include "app/Game.h"
#include "app/message/alert/Choices.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"

using namespace qv;

namespace {

struct Messages : Game {
    int touches = 0;  // that reach what lies below the messages
    std::size_t usual = scene().children().size();

    Messages() {
        scene().onTouch({.began = [this](const Touch&) {
            ++touches;
            return false;
        }});
    }
    std::size_t messages() const { return scene().children().size() - usual; }
    void show(const char* record) { gqvAlertManager().createAlert(*Value::parse(record)); }
};

constexpr Vec2 kCorner{20, 20};

}  // namespace

TEST_CASE("messages of every kind hold touches back or go by themselves") {
    struct Case {
        const char* record;
        bool blocks;
        double seconds;  // until it has gone; 0: it waits for the player
    };
    const Case cases[] = {
        {R"({"type": 0, "content": "你好"})", true, 0},
        {R"({"type": 1, "content": "你好"})", false, 1.7},
        {R"({"type": 2, "content": [[{"text": "你好"}], [{"text": "再见"}]]})", false, 2.5},
        {R"({"type": 3, "title": "去哪里？", "button": [{"title": "城堡"}]})", true, 0},
        {R"({"type": 4, "content": [[{"content": "一"}], [{"content": "二"}], [{"content": "三"}]]})", false, 1.4},
        {R"({"type": 7, "title": "你好"})", false, 2.9},
        {R"({"type": 8, "title": "你好"})", false, 2.9},
        {R"({"type": 9, "list": ["一", "二"]})", false, 1.9},
        {R"({"type": 10, "title": "你好", "button": [{"name": "好"}]})", true, 0},
        {R"({"type": 11, "content": "战争开始"})", false, 2.5},
        {R"({"type": 12, "content": "你好", "button": [{"name": "好"}]})", true, 0},
        {R"({"type": 13, "content": "你好"})", false, 2.9},
        {R"({"type": 20, "content": {"title": "公会"}})", false, 0},
    };
    for (const Case& c : cases) {
        CAPTURE(c.record);
        Messages game;
        game.show(c.record);
        CHECK(game.messages() == 1);
        game.tap(kCorner);
        CHECK((game.touches == 0) == c.blocks);
        game.wait(c.seconds > 0 ? c.seconds - 0.4 : 5);
        CHECK(game.messages() == 1);
        if (c.seconds > 0) game.wait(0.5);
        CHECK(game.messages() == (c.seconds > 0 ? 0 : 1));
    }
    Messages game;
    for (const char* nothing : {"null", "{}", R"({"type": 99, "content": "x"})", R"({"type": 9})", R"({"type": 11})"})
        game.show(nothing);
    CHECK(game.messages() == 0);
    game.show(R"({"type": 13, "content": "任务"})");
    game.show(R"({"type": 8, "title": "英雄"})");  // above it
    CHECK(game.messages() == 2);
}

TEST_CASE("a dialog raised by another one's button stays") {
    Messages game;
    gqvAlertManager().createAlertView0({.content = "一", .buttons = {{"好"}}, .pressed = [](int) {
                                            gqvAlertManager().createAlertView0({.content = "二", .buttons = {{"好"}}});
                                        }});
    game.tap({568, 320 - 115 + 60});
    CHECK(game.messages() == 1);
    game.tap({568, 320 - 115 + 60});
    CHECK(game.messages() == 0);
}

TEST_CASE("a dialog that stands can be given other words, and a question tells whenever one is cleared away") {
    Messages game;
    Node* dialog = gqvAlertManager().createAlertView0({.content = "一", .buttons = {{"好"}}});
    const auto says = [&](std::string_view words) {
        const auto look = [&](const auto& self, const Node& node) -> bool {
            return node.content() == words ||
                   std::ranges::any_of(node.children(), [&](const auto& child) { return self(self, *child); });
        };
        return look(look, *dialog);
    };
    gqvAlertManager().updateContentLabelMethod("二");
    CHECK(says("二"));
    CHECK_FALSE(says("一"));

    int cleared = 0;
    for (int i = 0; i < 2; ++i)
        alert::createAlertView3(
            *Value::parse(R"({"title": "去哪里？", "button": [{"title": "城堡"}]})"), {}, {}, [&] { ++cleared; });
    CHECK(cleared == 2);
    game.tap({568, 320 - 127 + 40 + 35});
    CHECK(cleared == 3);
}

TEST_CASE("a question about hurrying recruits is part of their lesson, and any other is not") {
    Messages game;
    BaseCtrl* page = gqvLayerManager().push(std::make_unique<BaseCtrl>("BuidingSpeedCtrl"));
    game.usual = game.scene().children().size();
    QUEUE_DATA.set("2", Value::list({Value::record({{"id", 1}})}));
    int pressed = 0;
    const auto ask = [&] {
        gqvAlertManager().createAlertView0(
            {.content = "加速？", .buttons = {{"好"}, {"不"}}, .pressed = [&](int tag) { pressed = tag; }});
    };
    const auto recruited = [&] {
        QUEUE_DATA.set("2", Value::list());
        game.loop.events.dispatch(eventSys::NAME_QUENEDELDATA);
        game.stage.bury();
    };
    gqvGuideManager().kGUIDE_RECRUIT_ARMY_ALERT_STATUS = true;
    ask();
    game.loop.events.dispatch(eventSys::NAME_QUENEDELDATA);
    CHECK(game.messages() == 1);
    recruited();
    CHECK(game.messages() == 0);

    gqvGuideManager().kGUIDE_RECRUIT_ARMY_ALERT_STATUS = true;
    page->closeSelf();
    gqvLayerManager().push(std::make_unique<BaseCtrl>("BuidingSpeedCtrl"));  // for something else
    ask();
    const std::size_t asked = game.messages();
    recruited();
    CHECK(game.messages() == asked);
    game.tap({568 - 80, 265});
    CHECK(pressed == 2);
}
