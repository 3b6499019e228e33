#include <doctest/doctest.h>

#include "app/Game.h"
#include "app/controller/notice/NotificationCtrl.h"
#include "app/message/award/LevelUpView.h"
#include "app/message/award/StoryView.h"
#include "app/message/qvAwardManager.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"

using namespace qv;

namespace {

constexpr Vec2 kAnywhere{400, 330};

bool shows(const Node& node, std::string_view content) {
    if (!node.visible()) return false;
    if (node.content().find(content) != std::string_view::npos) return true;
    for (const auto& child : node.children())
        if (shows(*child, content)) return true;
    return false;
}

}  // namespace

TEST_CASE("the music rests while awards are shown, and comes back with the last of them") {
    Game game;
    int closed = 0;
    game.loop.events.on(eventSys::AWARD_CLOSE, [&](const Value&) { ++closed; });
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_World);
    showAward({});
    CHECK(gqvSoundManager().getMusicStatus());
    showAward(Value::record());
    showAward(*Value::parse(R"({"list": [{}, {}, {}, {}, {}, {}]})"));
    CHECK_FALSE(gqvSoundManager().getMusicStatus());
    game.tap(kAnywhere);
    CHECK(closed == 1);
    CHECK_FALSE(gqvSoundManager().getMusicStatus());
    SUBCASE("by a tap") { game.tap(kAnywhere); }
    SUBCASE("with its scene") { gqvSceneManager().setCurScene(std::make_unique<QVScene>("Another")); }
    CHECK(gqvSoundManager().getMusicStatus());
}

TEST_CASE("a new level is told once, and the first tap after it has been seen closes it") {
    Game game;
    game.wait(0.1);
    const auto usual = game.scene().children().size();
    showLevelUp(game.scene());
    CHECK(game.scene().children().size() == usual);
    LEVEL_UP = *Value::parse(R"({"data": [{"title": "等级", "old": 1, "new": 2}]})");
    showLevelUp(game.scene());
    showLevelUp(game.scene());
    CHECK(game.scene().children().size() == usual + 1);
    game.touch(kAnywhere);
    CHECK(game.scene().children().size() == usual + 1);
    game.tap(kAnywhere);
    CHECK(game.scene().children().size() == usual);
    CHECK_FALSE(LEVEL_UP["data"].present());
}

TEST_CASE("a story goes on with every tap, however fast, and then ends") {
    Game game;
    int ended = 0;
    const Value script = *Value::parse(R"([
        {"content": [{"text": "谁在那里？", "color": "#FF0000"}], "left": {"ico": 1, "name": "守卫"}},
        {"content": [{"text": "是我。"}], "left": {"ico": 1, "st": 1}, "right": {"ico": 2, "name": "信使"}},
        {"left": {"ico": 1}}])");
    const auto* story = game.scene().add<StoryView>(script, [&] { ++ended; });
    CHECK(shows(*story, "谁在那里"));
    CHECK(shows(*story, "守卫"));
    game.tap(kAnywhere);
    CHECK(shows(*story, "是我"));
    CHECK_FALSE(shows(*story, "守卫"));
    game.wait(0.1);
    game.touch(kAnywhere);
    CHECK(shows(*story, "守卫"));
    CHECK(shows(*story, "信使"));
    CHECK(ended == 0);
    game.wait(0.1);
    game.touch(kAnywhere);
    CHECK(ended == 1);
}

TEST_CASE("a story without steps ends once its owner has it") {
    Game game;
    StoryView* story = nullptr;
    story = game.scene().add<StoryView>(Value::list(), [&] { story->remove(); });
    CHECK_FALSE(story->removed());
    game.wait(0.1);
    CHECK(game.scene().children().back().get() != story);
}

TEST_CASE("enemies are announced before help, and only what was silenced stops flashing") {
    struct Case {
        const char* told;
        bool silenced;
        const char* button;  // empty: no alarm
        const char* flash;
    };
    const Case cases[] = {
        {R"({"war_warning": 2, "war_support": 1})", false, "btn_zc_tz", "zc_tb_00"},
        {R"({"war_warning": 1, "war_support": 1})", false, "btn_zc_tz", "jg_tb_00"},
        {R"({"war_warning": 7})", false, "btn_zc_tz", "jg_tb_00"},  // says nothing
        {R"({"war_warning": 2})", true, "btn_zc_tz", ""},
        {R"({"war_warning": 0})", true, "btn_yunshu_tz", "zy_tb_00"},
        {R"({"war_support": 0})", true, "", ""},
    };
    Game game;
    const auto* layer = game.scene().add<NotificationCtrl>();
    for (const Case& c : cases) {
        CAPTURE(c.told);
        PK_SOS = c.silenced;
        USER_DATA.merge(*Value::parse(c.told));
        game.loop.events.dispatch(eventSys::USER_ATT_EVENT, {});
        for (const char* picture : {"btn_zc_tz", "btn_yunshu_tz", "zc_tb_00", "jg_tb_00", "zy_tb_00"}) {
            CAPTURE(picture);
            CHECK(
                shows(*layer, picture) ==
                (std::string_view(picture) == c.button || std::string_view(picture) == c.flash));
        }
    }
}
