#include <doctest/doctest.h>

#include "app/navigation/PageCtrl.h"
#include "app/navigation/PopCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "base/Loop.h"
#include "kit/qvButton.h"
#include "play/Player.h"

using namespace qv;

namespace {

void addButton(BaseCtrl& screen, Vec2 place, const char* text, std::string& taps) {
    screen.add<qvButton>(
        place,
        ButtonOptions{.size = Size{80, 40}, .text = text, .clickCallback = [&taps, text](qvButton&) { taps += text; }});
}

}  // namespace

TEST_CASE("a player taps what he sees, as he reads, and nothing that is covered") {
    Player player(Player::At::FirstStart);
    addScene("TestScene", [](const Value&) { return std::make_unique<QVScene>("TestScene"); });
    gqvSceneManager().replaceSceneWithName("TestScene");
    player.wait(0.1);
    std::string taps;
    BaseCtrl* page = gqvLayerManager().push(std::make_unique<PageCtrl>("TestPage"));
    REQUIRE(page);
    addButton(*page, {300, 100}, "下", taps);
    addButton(*page, {300, 300}, "确 定", taps);
    addButton(*page, {100, 300}, "确 定 吗", taps);
    addButton(*page, {-200, 300}, "外面", taps);
    player.tap("确定");
    CHECK(taps == "确 定");
    player.tap("确", 1);
    CHECK(taps == "确 定确 定 吗");
    CHECK(player.sees("下"));
    CHECK_FALSE(player.sees("外面"));

    gqvLayerManager().push(std::make_unique<PopCtrl>("TestPopup"));
    player.wait(0.1);
    CHECK(player.sees("下"));
    CHECK_THROWS(player.tap("下"));
}

TEST_CASE("time passes only when a player waits, and faults of the client end the journey") {
    Player player(Player::At::FirstStart);
    int seconds = 0;
    Loop::get().timers.every(1, [&] { ++seconds; });
    player.wait(100);
    CHECK(seconds == 100);
    Loop::get().timers.after(0.1, [] { throw std::runtime_error("broken"); });
    CHECK_THROWS_WITH(player.wait(1), "A callback failed: a timer: broken");
}
