// The map's rules without its pictures: names of places, what stands where, marches and their battles.
#include <doctest/doctest.h>

#include <algorithm>
#include <span>

#include "app/Game.h"
#include "app/controller/world/march/QueueLine.h"
#include "app/player/ServerTime.h"
#include "app/world/MapGeometry.h"
#include "app/world/MapStore.h"
#include "app/world/March.h"
#include "app/world/MarchBook.h"
#include "app/world/MarchMove.h"
#include "app/world/MarchTeam.h"

using namespace qv;

namespace {

constexpr MapGeometry kSmall{8, 6, 256, 128}, kWorld{};

Value march(int id, int status, double begin, double end) {
    return Value{{"id", id},    {"type", 3}, {"status", status}, {"begintime", begin},
                 {"time", end}, {"from", 1}, {"to", 2}};
}

Value list(std::initializer_list<Value> marches) {
    Value all = Value::record();
    for (const Value& one : marches) all.set(marchKey(one), one);
    return all;
}

}  // namespace

TEST_CASE("a place of the map has the same meaning under all of its names") {
    struct Case {
        MapGeometry map;
        int cell, server;
        GridXY grid;
        Vec2 point;
    };
    for (const Case& c :
         {Case{kSmall, 1, 1, {1, 1}, {128, 384}},
          {kSmall, -1, 2, {2, 1}, {256, 384}},
          {kSmall, 11, 21, {5, 2}, {768, 320}},
          {kSmall, -11, 22, {6, 2}, {896, 320}},
          {kSmall, 42, 83, {3, 6}, {512, 64}},
          {kSmall, -8, 16, {16, 1}, {2048, 384}},
          {kWorld, -512, 1024, {1024, 1}, {131072, 65536}},
          {kWorld, 515, 1029, {5, 2}, {768, 65472}},
          {kWorld, -268037, 536074, {522, 524}, {66944, 32064}}}) {
        CAPTURE(c.server);
        CHECK(sIdxTocIdx({c.server}) == CellIdx{c.cell});
        CHECK(cIdxTosIdx({c.cell}) == SIdx{c.server});
        CHECK(c.map.sIdxToSxy({c.server}) == c.grid);
        CHECK(c.map.sXYToSidx(c.grid) == SIdx{c.server});
        CHECK(c.map.sIdxToGLXY({c.server}) == c.point);
        CHECK(c.map.glXYToSxy(c.point) == c.grid);
    }
    CHECK(kSmall.sIdxToMapXY({22}) == MapXY{3, 2});
    CHECK(kSmall.glXYToMapxy({800, 330}) == MapXY{3, 2});
    CHECK(kSmall.glXYToSxy({700, 340}) == GridXY{4, 2});
    for (int cell = 1; cell <= kSmall.w * kSmall.h; ++cell) {  // any point well inside a cell belongs to it
        const Vec2 middle = kSmall.cIdxToGLxy({cell});
        for (const Vec2 off : {Vec2{0, 0}, {120, 0}, {-120, 0}, {0, 60}, {0, -60}, {60, 30}, {-60, -30}})
            CHECK(kSmall.glXYToMapxy(middle + off) == kSmall.cIdxToMapxy({cell}));
    }
}

TEST_CASE("neighbours, distances and ways between places") {
    CHECK(kSmall.around4Indexs({22}) == std::array<SIdx, 4>{SIdx{7}, {39}, {21}, {23}});
    const auto wide = kWorld.around16Indexs({536074});  // around the cells above, below, left and right
    CHECK(std::ranges::equal(kWorld.around4Indexs({536074 - 2 * 1024}), std::span(wide).first<4>()));
    CHECK(wide.back() == SIdx{536077});
    CHECK(kSmall.getDistance({1}, {21}) == doctest::Approx(412.31).epsilon(0.0001));
    CHECK(kSmall.getShowRect({11}, 5, 5) == MapRect{1, 1, 7, 5});
    CHECK(kSmall.getShowRect({kSmall.mapXYTocIdx({7, 5})}, 2, 2) == MapRect{5, 3, 3, 3});
    const MarchWay out = kSmall.getAngleAndDistance({1}, {11}, 1), back = kSmall.getAngleAndDistance({11}, {1}, 4);
    CHECK(out.to == Vec2{768, 288});
    CHECK(out.distance == doctest::Approx(647.16).epsilon(0.0001));
    CHECK(out.angle == doctest::Approx(-8.53).epsilon(0.001));
    CHECK(back.angle == doctest::Approx(171.47).epsilon(0.001));
    CHECK(kSmall.getAngleAndDistance({1}, {1}, 1).angle == -90);
    CHECK(kSmall.getAngleAndDistance({1}, {1}, 4).angle == 90);
}

TEST_CASE("an area's answer replaces exactly that area, and the great sites stay") {
    MapStore store(kWorld);
    const SIdx middle = kWorld.sXYToSidx({522, 524});
    const auto cell = [](GridXY at, int type) { return Value{{"id", kWorld.sXYToSidx(at).v}, {"type", type}}; };
    for (const GridXY at : {GridXY{517, 519}, {527, 529}, {528, 524}, {522, 530}}) store.put(cell(at, 1), 0);
    store.mergeArea(list({cell({521, 523}, 103)}), middle, 5, 5, 0);
    CHECK_FALSE(store.at(GridXY{517, 519}).present());
    CHECK_FALSE(store.at(GridXY{527, 529}).present());
    CHECK(store.at(GridXY{528, 524}).present());
    CHECK(store.at(GridXY{522, 530}).present());
    CHECK(store.at(GridXY{521, 523}).present());
    CHECK(store.at(middle)["name"].text() == "大奇迹");
    store.put(cell({0, 1}, 1), 0);
    CHECK_FALSE(store.at(GridXY{0, 1}).present());
}

TEST_CASE("a tap beside a city means the city, and timed states keep their end") {
    MapStore store(kWorld);
    const SIdx city = kWorld.sXYToSidx({400, 600}), wonder = YaoSaiData[0].id;
    Value record =
        Value{{"id", city.v}, {"type", 104}, {"status_data", Value::list({Value{{"status", 6}, {"time", 60}}})}};
    store.put(record, 100);
    store.put(record, 130);
    CHECK(store.at(city)["status_data"].at(0)["endTime"].is(160));
    for (const SIdx beside : kWorld.around4Indexs(city)) CHECK(store.siteAt(beside) == city);
    CHECK(store.siteAt(kWorld.sXYToSidx({402, 600})) == kWorld.sXYToSidx({402, 600}));
    for (const GridXY covered : MapGeometry::around16Point(kWorld.sIdxToSxy(wonder)))
        CHECK(store.siteAt(kWorld.sXYToSidx(covered)) == wonder);
}

TEST_CASE("an arrival whose answer was lost is asked for again, five times at most") {
    MarchBook book;
    book.apply(Value{{"queue", list({march(7, 1, 0, 100), march(8, 6, 0, 0)})}}, 0);
    CHECK(book.due(50).changed);  // the finished one
    int asked = 0;
    for (double now = 100; now < 200; ++now) asked += static_cast<int>(book.due(now).arrived.size());
    CHECK(asked == 5);
    CHECK(book.marches().size() == 0);
}

TEST_CASE("a battle's result counts once, five seconds later, and loses no march sent out meanwhile") {
    MarchBook book;
    book.apply(Value{{"queue", list({march(7, 1, 0, 100)})}}, 0);
    const Value result = Value{{"id", 7}, {"queue", list({march(7, 4, 105, 200)})}, {"win", 1}};
    const Value shown = book.apply(Value{{"fight", result}}, 100);
    CHECK(shown["status_show"].text() == "战争中..");
    CHECK(queueNeedATK(shown));
    book.apply(Value{{"queue_info", march(9, 1, 101, 300)}}, 101);
    CHECK(book.due(104).results.empty());
    const auto due = book.due(105);
    REQUIRE(due.results.size() == 1);
    book.settle(due.results[0]);
    book.apply(due.results[0], 105);
    CHECK(book.marches()["7"]["status"].is(4));
    CHECK(book.marches()["9"].present());
    CHECK(book.due(106).results.empty());
    CHECK(book.due(106).arrived.empty());
}

TEST_CASE("a battle on the way back is shown where it was fought; one without a result march ends the march") {
    MarchBook book;
    const Value back = march(7, 4, 0, 100);
    const Value result = Value{{"id", 7}, {"queue_info", back}, {"userdata", Value{{"gold", 1}}}};
    CHECK(book.apply(Value{{"fight", result}}, 10)["from"].is(2));
    const Value lost = Value{{"id", 7}};
    book.apply(Value{{"fight", lost}}, 12);  // the later result counts
    CHECK(book.due(16).results.empty());
    book.settle(book.due(17).results.at(0));
    CHECK(book.marches().size() == 0);
    Value rally = march(7, 11, 0, 100);
    rally.set("key", 50);
    book.apply(Value{{"queue", list({rally, march(50, 1, 0, 100)})}}, 20);
    CHECK(book.apply(Value{{"fight", Value{{"mass_id", 50}}}}, 20)["id"].is(7));
    book.apply(Value{{"queue", list({rally})}}, 20);
    CHECK(book.apply(Value{{"fight", Value{{"id", 50}}}}, 20)["id"].is(7));
}

TEST_CASE("what a march does is told in words and by a bar that never leaves its ends") {
    const auto text = [](int type, int status) {
        const auto [name, state] = getQueueNameWithState(type, status);
        return name + "+" + state;
    };
    CHECK(text(13, 2) == "集结+等待");
    CHECK(text(13, 3) == "战争+中..");
    CHECK(text(13, 11) == "集结+行军");
    CHECK(text(6, 1) == "+行军");
    Game game;
    const double now = qvdisplay::serverTime();
    Value half = march(1, 1, now - 50, now + 50);
    CHECK(getQueueProgress(half).percent == 50);
    CHECK(getQueueProgress(half).text == "战争行军 00:00:50");
    half.set("show_time", now + 150);
    CHECK(getQueueProgress(half).percent == 75);
    CHECK(getQueueProgress(march(1, 1, now, now)).percent == 100);
    const Value entry = dataQToQueue(Value::list({5, 3, 10, 20}));
    CHECK(entry["time"].is(0));
    CHECK(entry["name"].isText());
    CHECK_FALSE(entry["uid"].present());
}

TEST_CASE("an army grows as far as command and numbers reach, and its sums follow") {
    const auto soldier = [](int bid, int num, int total, double need, double speed) {
        return Value{
            {"bid", bid},
            {"num", num},
            {"num_total", total},
            {"base", Value{{"command_need", need}, {"army_t_atk", 2}, {"marching_speed", speed}, {"army_weight", 5}}}};
    };
    const auto hero = [](int bid) {
        return Value{{"bid", bid}, {"base", Value{{"command", 100}, {"hero_t_atk", 900}, {"speed", 10}}}};
    };
    MarchTeam team;
    CHECK(team.speed() == 0);
    CHECK(team.text(0).empty());
    team.preview(Value{
        {"team1",
         Value{{"hero", hero(7)}, {"army_list", Value::list({soldier(3, 40, 400, 1, 20), soldier(5, 0, 50, 3, 20)})}}},
        {"team2", Value{{"hero", hero(8)}, {"army_list", Value::list({soldier(5, 35, 50, 1, 20)})}}}});
    const Value spears = team.soldiers(0).at(0), riders = team.soldiers(0).at(1);
    CHECK(team.able(0, riders) == 15);  // the other general has 35 of the 50
    CHECK(team.setCount(0, riders, 50) == 15);
    CHECK(team.setCount(0, spears, 400) == 55);  // 45 of the 100 are taken
    CHECK(team.usedCommand(0) == 100);
    CHECK(team.text(0) == "7|3_55|5_15|");
    CHECK(team.load() == 5 * (55 + 15 + 35));
    team.clear(0);
    CHECK(team.text(0).empty());
    CHECK(team.setCount(1, team.soldiers(1).at(0), 9) == 9);
    CHECK(team.speed() == 19);  // a hero of speed 10 and nine soldiers of speed 20
    CHECK(team.seconds(kWorld, {1}, {21}) == 106);
    CHECK(team.setCount(1, team.soldiers(1).at(0), 0) == 0);
    CHECK(team.text(1) == "8");
    team.preview(Value{
        {"team1",
         Value{{"hero", hero(7)}, {"army_list", Value::list({soldier(3, 90, 80, 1, 20), soldier(5, 60, 90, 1, 20)})}}},
        {"team2", Value{{"hero", Value{{"bid", 8}}}, {"army_list", Value::list({soldier(4, 35, 50, 1, 20)})}}}});
    CHECK(team.text(0) == "7|3_40|5_60|");  // more than he has, and more than he can lead
    CHECK(team.text(1) == "8");             // who commands nothing leads nobody
    const Value full{{"bid", 9}, {"base", Value{{"command", 110}}}}, troops = soldier(3, 100, 400, 1.1, 20);
    team.preview(Value{{"team1", Value{{"hero", full}, {"army_list", Value::list({troops})}}}});
    CHECK(team.text(0) == "9|3_100|");
}

TEST_CASE("of a long track only what the screen shows is drawn") {
    const Rect screen{0, 0, 100, 100};
    struct Case {
        Vec2 from, to;
        float first, last;
    };
    for (const Case& c :
         {Case{{-100, 50}, {300, 50}, 0.25f, 0.5f}, {{50, 50}, {50, 250}, 0, 0.25f}, {{10, 10}, {90, 90}, 0, 1}}) {
        const auto [first, last] = partInside(c.from, c.to, screen);
        CHECK(first == doctest::Approx(c.first));
        CHECK(last == doctest::Approx(c.last));
    }
    for (const Vec2 to : {Vec2{300, 300}, Vec2{-200, 150}}) {  // it passes by
        const auto [first, last] = partInside({-200, 150}, to, screen);
        CHECK(first > last);
    }
}

TEST_CASE("an army stands where the clock says, whatever happened to its time") {
    Game game;
    Value out = march(1, 1, 100, 200);
    out.merge({{"from", 1}, {"to", 21}});
    MarchMove move(out, kWorld, 100);
    const Vec2 start = move.at(100), goal = move.at(200);
    CHECK(move.at(150) == (start + goal) * 0.5f);
    CHECK(move.at(900) == goal);
    move.setEnd(160, 150);  // hurried: no jump, and there in time
    CHECK(move.at(150) == (start + goal) * 0.5f);
    CHECK(move.at(160) == goal);
    move.setEnd(100, 155);  // a time that is over already
    CHECK(move.at(155) == goal);
}
