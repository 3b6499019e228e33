#include <doctest/doctest.h>

#include "app/controller/lineup/TeamModel.h"

using namespace qv;

namespace {

Value troop(int bid, int kind, int command, int attack, int rows, int columns, int number) {
    return {{"bid", bid},           {"army_type", kind},
            {"num", number},        {"command_need", command},
            {"army_t_atk", attack}, {"form", {{"row", rows}, {"col", columns}}}};
}

Value hero(int bid, int cid, int kind, int command, int attack) {
    return {{"bid", bid}, {"cid", cid}, {"role_type", kind}, {"command", command}, {"t_atk", attack}};
}

Value on(int cell, Value record) {
    record.set("position", cell);
    return record;
}

// Three heroes without soldiers on the cells 2, 4 and 5; two more wait.
TeamModel team() {
    TeamModel made;
    made.load(
        {{"team_data",
          Value::list(
              {on(1, {{"status", 1}}), on(2, hero(31, 304, 1, 120, 300)), on(4, hero(33, 101, 1, 120, 350)),
               on(5, hero(32, 104, 2, 80, 260)), on(8, {{"status", 2}})})},
         {"hero_list", Value::list(
                           {hero(31, 304, 1, 120, 300), hero(32, 104, 2, 80, 260), hero(33, 101, 1, 120, 350),
                            hero(34, 904, 3, 60, 410), hero(35, 304, 1, 90, 200)})},
         {"army_list", Value::list(
                           {troop(5, 1, 10, 8, 4, 5, 30), troop(6, 1, 20, 20, 4, 5, 6), troop(7, 2, 10, 9, 4, 5, 15),
                            troop(8, 3, 25, 24, 3, 4, 10)})}});
    return made;
}

int inStock(const TeamModel& team, int bid) {
    for (const Value& kind : team.stock().rows())
        if (kind["bid"].is(bid)) return kind["num"].integer();
    return -1;
}

constexpr const char* kArmed = "1_0_0_0|2_31_5_12|3_0_0_0|4_33_6_6|5_32_7_8|6_0_0_0|7_0_0_0|8_0_0_0|9_0_0_0|";

}  // namespace

TEST_CASE("the strongest line-up serves those first who command most, and is offered only while it helps") {
    TeamModel made = team();
    CHECK(made.canImprove());
    CHECK(made.attack() == 910);
    made.arm();
    CHECK(made.saveText() == kArmed);
    CHECK(made.attack() == 1198);
    CHECK_FALSE(made.canImprove());
    CHECK(inStock(made, 5) == 18);
    CHECK(inStock(made, 6) == 0);
    made.arm();  // again: nothing is lost or won
    CHECK(made.saveText() == kArmed);
}

TEST_CASE("a hero takes a free cell or that of his like, and whom he replaces gives his soldiers back") {
    TeamModel made = team();
    const Value knight = made.heroes().at(3), twin = made.heroes().at(4);
    CHECK(made.place(1, knight));
    CHECK(made.attack() == 910 + 410);
    CHECK_FALSE(made.place(3, twin));
    CHECK_FALSE(made.place(1, twin));
    CHECK(made.cell(1)["bid"].is(34));

    made.arm();
    CHECK(inStock(made, 5) == 18);
    CHECK(made.place(2, twin));
    CHECK(inStock(made, 5) == 30);
    CHECK(soldiersOn(made.cell(2)) == 0);
    CHECK(made.heroes().at(0)["active"].is(0));
    CHECK(twin["active"].is(1));
}

TEST_CASE("what is brought back to how it was needs no saving") {
    TeamModel made = team();
    made.exchange(2, 5);
    CHECK(made.changed());
    made.exchange(5, 2);
    CHECK_FALSE(made.changed());
    CHECK_FALSE(made.changedForFight());

    made.arm();
    CHECK(made.changed());
    made.saved(made.cells().copy());
    CHECK_FALSE(made.changed());
    const Value soldiers = made.cell(2)["army"];
    made.takeSoldiers(2);
    CHECK(made.changed());
    made.putSoldiers(2, soldiers, 12);
    CHECK_FALSE(made.changed());
}

TEST_CASE("a cell tells what it is and how many soldiers it can hold") {
    struct Case {
        const char* cell;
        CellKind kind;
        int limit;
    };
    const Case cases[] = {
        {"{}", CellKind::Bare, 0},
        {R"({"status": 1})", CellKind::Free, 0},
        {R"({"status": 2, "need_level": 9})", CellKind::Locked, 0},
        {R"({"bid": 3})", CellKind::Hero, 0},
        {R"({"bid": 3, "command": 25, "army": {"num": 2, "command_need": 10, "form": {"row": 4, "col": 5}}})",
         CellKind::Hero, 2},
        {R"({"bid": 3, "command": 25, "army": {"num": 2, "command_need": 0, "form": {"row": 4, "col": 5}}})",
         CellKind::Hero, 20},
        {R"({"bid": 3, "army": {"num": 2}})", CellKind::Hero, 0},
    };
    for (const Case& c : cases) {
        CAPTURE(c.cell);
        const Value cell = *Value::parse(c.cell);
        CHECK(cellKind(cell) == c.kind);
        CHECK(soldierLimit(cell) == c.limit);
    }
}
