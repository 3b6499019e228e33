#include <doctest/doctest.h>

#include "app/Game.h"
#include "app/message/qvTipManager.h"
#include "app/message/tips/ItemTips.h"
#include "app/message/tips/TipParts.h"

using namespace qv;

namespace {

std::unique_ptr<Node> box(Size size) {
    auto made = std::make_unique<Node>();
    made->setSize(size);
    return made;
}

}  // namespace

TEST_CASE("a tip stands beside what it explains, whole on the screen") {
    struct Case {
        Vec2 node;  // lower left corner of 60 x 60
        Size tip;
        Vec2 corner;
    };
    const Case cases[] = {
        {{100, 300}, {200, 100}, {160, 280}},   // right of it, on its middle
        {{1000, 300}, {200, 100}, {800, 280}},  // no room there: left of it
        {{500, 300}, {900, 100}, {236, 280}},   // no room on either side: at the screen's edge
        {{100, 0}, {200, 100}, {160, 0}},      {{100, 580}, {200, 100}, {160, 540}},
        {{100, 300}, {200, 700}, {160, -60}},  // taller than the screen: its top shows
    };
    for (const Case& c : cases) {
        CAPTURE(c.node.x);
        CAPTURE(c.node.y);
        CAPTURE(c.tip.w);
        Game game;
        Node* node = game.scene().add(box({60, 60}));
        node->setPosition(c.node);
        gqvTipManager().showBox(*node, box(c.tip));
        const Node* layer = game.scene().child("show_layer");
        REQUIRE(layer);
        CHECK(layer->children().front()->position() == c.corner);
        game.tap({5, 5});
        CHECK_FALSE(game.scene().child("show_layer"));
    }
}

TEST_CASE("a tip taller than the screen is read by dragging and closed by a tap") {
    Game game;
    Node* node = game.scene().add(box({60, 60}));
    Column column(300);
    column.skip(2000);
    gqvTipManager().showBox(*node, tips::framed(column));
    game.stage.touchBegan(0, {200, 300});
    game.stage.touchMoved(0, {200, 400});
    game.stage.touchEnded(0, {200, 400});
    game.wait(1);
    CHECK(game.scene().child("show_layer"));
    game.tap({200, 300});
    CHECK_FALSE(game.scene().child("show_layer"));
}

TEST_CASE("the tip of a thing grows with what there is to tell") {
    Game game;
    struct Case {
        const char* record;
        Size size;
    };
    const Case cases[] = {
        {R"({"type": 2, "name": "铁剑"})", {267, 117}},
        {R"({"type": 2, "stone_list": {"1": {"status": 0}}})", {267, 117}},
        {R"({"type": 2, "base": [{"title": "攻击", "content": "+5"}]})", {267, 117 + 60}},
        {R"({"type": 2, "other_base": [{"title": "攻击"}, {"title": "防御"}, {"title": "生命"}]})", {267, 117 + 85}},
        {R"({"type": 2, "tips": "一把好剑"})", {267, 117}},
        {R"({"type": 2, "suit_list": {"data": [{"name": "剑"}], "data2": []}})", {267 + 5 + 267, 117}},
    };
    for (const Case& c : cases) {
        CAPTURE(c.record);
        CHECK(tips::createCommonTips(*Value::parse(c.record))->size() == c.size);
    }
    const std::string endless(3000, 'a');
    CHECK(tips::createCommonTips(Value::record({{"tips", endless}}))->size().w <= 1136 - 20);
}
