// The speed button changes how fast one looks, never how one fights.
#include <doctest/doctest.h>

#include <algorithm>
#include <tuple>

#include "app/controller/battle/BattleField.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "battle/RandomLineup.h"
#include "battle/Records.h"
#include "constant/serverApi/others.h"
#include "engine/Files.h"
#include "engine/Stage.h"
#include "play/Player.h"
#include "practice/server/Server.h"

using namespace qv;
using namespace qv::fight;

namespace {

struct Course {
    std::vector<Event> events;  // up to the last, Finished
    Outcome outcome;
    double seconds = 0;  // real ones, when it was seen
};

Course tell(const BattleSetup& setup) {
    BattleSim battle(setup);
    battle.start();
    while (!battle.outcome()) battle.advance(60);
    Course course{battle.takeEvents(), *battle.outcome()};
    const auto finished = std::ranges::find(course.events, Event::Finished, &Event::kind);
    course.events.erase(finished + 1, course.events.end());
    return course;
}

// As the battle page does. Speed 0: the player presses the button again and again.
Course watch(const BattleSetup& setup, int speed, double frame) {
    auto* field = gqvSceneManager().getCurScene()->add<BattleField>(setup);
    Course course;
    field->onEvent([&](const Event& event) {
        if (course.events.empty() || course.events.back().kind != Event::Finished) course.events.push_back(event);
    });
    field->setSpeed(std::max(speed, 1));
    field->start();
    for (int frames = 0; !field->battle().outcome(); ++frames, course.seconds += frame) {
        if (speed == 0) field->setSpeed(frames % 3 + 1);
        Stage::get().advance(frame);
    }
    course.outcome = *field->battle().outcome();
    field->remove();
    Stage::get().bury();
    return course;
}

bool same(const Event& a, const Event& b) {
    const auto all = [](const Event& e) {
        return std::tuple(
            e.kind, e.side, e.pose, e.marker, e.arc, e.at, e.unit, e.other, e.id, e.value, e.share, e.seconds, e.name,
            e.from.x, e.from.y, e.to.x, e.to.y);
    };
    return all(a) == all(b);
}

}  // namespace

TEST_CASE("a battle takes one course at every speed and frame rate, seen or told") {
    struct Look {
        int speed;
        double frame;
    };
    std::vector<std::shared_ptr<const FightRecord>> records{
        exampleBattle(), recordOf(readWholeFile("practice/fight/largest.json").value_or(""))};
    for (std::uint32_t seed = 1; seed <= 12; ++seed) {
        Random dice(seed);
        records.push_back(readFightRecord(randomLineup(dice, {.mostArmies = 4})).record);
    }
    Player player(Player::At::EmptyScene);
    for (std::size_t i = 0; i < records.size(); ++i) {
        const BattleSetup setup{
            .record = records[i],
            .art = std::make_shared<BattleArt>(),  // that of the server and of ./run --fight
            .seed = static_cast<std::uint32_t>(i)};
        const Course told = tell(setup);
        for (const Look& look : {Look{1, 0.1}, Look{1, 0.033}, Look{2, 0.07}, Look{3, 1 / 60.0}, Look{0, 0.05}}) {
            CAPTURE(i);
            CAPTURE(look.speed);
            CAPTURE(look.frame);
            const Course seen = watch(setup, look.speed, look.frame);
            const auto [a, b] = std::ranges::mismatch(told.events, seen.events, same);
            CHECK_MESSAGE(
                (a == told.events.end() && b == seen.events.end()),
                "they part after " << (a == told.events.begin() ? 0 : (a - 1)->at) << " s");
            CHECK(seen.outcome.end == told.outcome.end);
            CHECK(seen.outcome.dead == told.outcome.dead);
            CHECK(seen.outcome.curBlood == told.outcome.curBlood);
            if (look.speed > 0) CHECK(seen.seconds * look.speed == doctest::Approx(told.events.back().at).epsilon(0.1));
        }
    }
}

TEST_CASE("a battle ends on the screen as the server has fought it, whatever the figures look like") {
    Player player;
    Files::get().write("config/figures.json", R"({"hero": {"w": 200}, "soldier": {"w": 60}})");
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight grand"}});
    REQUIRE(player.waitFor("vs_1"));
    BattleSim told(
        {.record = readFightRecord(FIGHT_DATA).record,
         .seed = static_cast<std::uint32_t>(FIGHT_DATA["info"]["seed"].whole())});
    told.start();
    while (!told.outcome()) told.advance(1);
    const bool won = told.outcome()->end == Outcome::Won;
    CHECK(player.server().lastLord()["battle"]["won"].is(won ? 1 : 0));
    REQUIRE(player.waitFor(won ? "t_win" : "t_lose", 150));
    for (const Side side : {Side::Left, Side::Right})
        CHECK(player.sees(std::to_string(static_cast<int>(told.bloodShare(side))) + "%"));
}

TEST_CASE("every blow shows what it has cost, however strong the enemy is") {
    const Value hero = readCases("scene.json")["hero"];
    Value record = Value::record();
    for (const char* team : {"team_l", "team_r"})
        record.set(team, Value::list({Value{{"position", 2}, {"speed", 5}, {"hero", hero.copy()}}}));
    record["team_r"].at(0)["hero"]["base"].set("blood", 1e9);
    Player player(Player::At::EmptyScene);
    auto* field = gqvSceneManager().getCurScene()->add<BattleField>(BattleSetup{readFightRecord(record).record});
    double hurt = 0;
    field->onEvent([&](const Event& event) {
        if (event.kind == Event::Blood && event.unit == 1 && hurt == 0) hurt = event.value;
    });
    field->start();
    for (int i = 0; i < 400 && hurt == 0; ++i) player.wait(0.05);
    REQUIRE(hurt < 0);
    CHECK(player.waitFor(std::to_string(static_cast<int>(hurt)), 1));
}
