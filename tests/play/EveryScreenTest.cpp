// Every screen, opened in its own way and with nonsense, and played by somebody without aim. The last test is for
// people, not for every run: it finds other faults each time the game grows.
//     SEED=7 SEEDS=3 STEPS=500 FROM=FightCtrl build/check/test_play --no-skip -tc="whatever*"
#include <doctest/doctest.h>

#include <algorithm>
#include <array>
#include <cstdlib>

#include "app/controller/city/BuildingPictures.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "engine/Files.h"
#include "engine/Texture.h"
#include "kit/face/FacePictures.h"
#include "play/Mischief.h"
#include "play/Shots.h"
#include "practice/server/Data.h"

using namespace qv;

namespace {

// Parts of pages, which only these make.
bool isPart(std::string_view screen) {
    constexpr std::array kParts = {"ChatCtrl", "HomeQueueCtrl", "NotificationCtrl", "TaskQueueCtrl", "TaskView"};
    return std::ranges::find(kParts, screen) != kParts.end();
}

void playWithoutAim(const std::string& way, int seed, int steps, bool thenHome = false) {
    CAPTURE(way);
    CAPTURE(seed);
    const auto play = [&](Player& player) {
        Mischief mischief(player, static_cast<std::uint64_t>(seed));
        mischief.play(steps);
        if (thenHome && !mischief.findsAWayOn())
            FAIL_CHECK("no touch leads on from: " << player.screen() << "\nafter" << mischief.steps());
    };
    try {
        walkTo(way, play);
    } catch (const std::exception& fault) {
        FAIL_CHECK(std::string(fault.what()));
    }
}

int wish(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// Looks for faces, [kind, number], in all that a table holds.
void checkFaces(const Value& table, const std::string& name) {
    const Value face = table["face"];
    if (face.size() == 2 && face.at(0).isNumber()) {
        constexpr int kThing = 91;
        const int kind = face.at(0).is(kThing) ? faceKind::kItem : face.at(0).integer();
        const Value id = face.at(1).isRecord() ? face.at(1)["living"] : face.at(1);
        INFO(name << " " << table["title"].text() << " " << face.json());
        CHECK(Files::get().pathOf(getCardPathByType(kind, Value{{"ico", id}})).has_value());
    }
    for (const std::string& key : table.keys()) checkFaces(table[key], name);
    for (const Value& row : table.rows()) checkFaces(row, name);
}

}  // namespace

TEST_CASE("every face that the practice world names has a picture") {
    Player player(Player::At::FirstStart);
    for (const char* name : {"activities", "mails", "messages", "tasks"}) checkFaces(practiceData(name), name);
}

TEST_CASE("every building has a picture in the windows that raise and hurry it") {
    for (const bool undead : {false, true}) {
        Player player({.undead = undead});
        for (const Value& building : practiceData("buildings")["city"].rows()) {
            if (!building["max"].present()) continue;  // nobody raises it
            CAPTURE(undead);
            CAPTURE(building["name"].text());
            buildingPicture(building["id"].integer(), {200, 100});
            CHECK(Textures::get().missing().empty());
        }
    }
}

TEST_CASE("every screen has a way that leads to it, and bears a player without aim") {
    constexpr int kSteps = 10;
    std::make_unique<Player>(Player::At::FirstStart);  // the client names its screens when it starts
    for (const std::string& name : screenNames()) {
        if (isPart(name)) continue;
        const std::vector<std::string> ways = shotNames({name});
        CAPTURE(name);
        REQUIRE_FALSE(ways.empty());
        playWithoutAim(ways.front(), 1, kSteps);
    }
}

TEST_CASE("a screen, scene or jump that is given nonsense does no harm") {
    const Value nonsense[] = {
        Value(), Value(-1), Value("%s[img]"), Value::list({Value(1), Value(), Value("2")}),
        Value{{"type", -7}, {"data", "x"}, {"id", Value::list()}, {"list", 3}, {"info", Value::record()}}};
    constexpr int kHighestJump = 210;
    for (const Value& given : nonsense) {
        Player player;
        CAPTURE(given.json());
        for (const std::string& name : screenNames()) {
            if (isPart(name)) continue;
            CAPTURE(name);
            BaseCtrl* screen = nullptr;
            CHECK_NOTHROW(screen = pushScreen(name, given));
            CHECK_NOTHROW(player.wait(0.2));
            if (screen && gqvLayerManager().topLayer() == screen) screen->closeSelf();
        }
        for (const std::string& name : sceneNames()) {
            CAPTURE(name);
            CHECK_NOTHROW(gqvSceneManager().replaceSceneWithName(name, given));
            CHECK_NOTHROW(player.wait(0.3));
        }
        for (int code = 0; code < kHighestJump; ++code) {
            CAPTURE(code);
            CHECK_NOTHROW(jump(code, given));
            CHECK_NOTHROW(player.wait(0.1));
        }
    }
}

TEST_CASE("whatever is done anywhere, nothing fails and something leads on" * doctest::skip()) {
    const char* from = std::getenv("FROM");
    const std::vector<std::string> ways = shotNames(from ? std::vector<std::string>{from} : std::vector<std::string>{});
    for (int seed = wish("SEED", 1), last = seed + wish("SEEDS", 1); seed < last; ++seed)
        for (const std::string& way : ways)  // where the tutorial holds him, only its own next step leads on
            playWithoutAim(way, seed, wish("STEPS", 100), way.find("_guide") == std::string::npos);
}
