// A team while it is being arranged: nine cells, each with a hero and the soldiers he leads, and the soldiers that
// nobody leads yet. All rules of arranging, and nothing that is drawn or sent.
//     TeamModel team;
//     team.load(reply["data"]);
//     if (!team.place(3, hero)) …  // his like already stands elsewhere
// Cells count from 1: the front column from above, then the middle one, then the rear. A cell is the record of the hero
// who stands there, with the soldiers under `army`; or its `status` says that it is locked or free.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

inline constexpr int kTeamCells = 9;

enum class CellKind { Bare, Free, Locked, Hero };  // bare: the server said nothing about it
CellKind cellKind(const Value& cell);
int soldiersOn(const Value& cell);
int mostSoldiers(const Value& hero, const Value& soldiers);  // of this kind that he can lead
int soldierLimit(const Value& cell);                         // of the kind he leads now

class TeamModel {
public:
    void load(const Value& data);       // the server's team, all heroes, the free soldiers
    void saved(const Value& teamData);  // what the server has now; the work goes on
    Value compareWith(Value cells);     // the same, as cells() says it; gives what it was before

    Value cell(int number) const { return working_.at(number - 1); }
    const Value& cells() const { return working_; }
    const Value& heroes() const { return heroes_; }  // those of the team have `active` 1
    const Value& stock() const { return stock_; }

    bool takes(int cell, const Value& hero) const;  // false: one of his kind stands on another cell
    bool place(int cell, Value hero);               // the same
    void exchange(int one, int other);
    void takeSoldiers(int cell);
    void putSoldiers(int cell, const Value& soldiers, int number);  // out of the stock
    void arm();  // everybody leads the soldiers that make him strongest

    double attack() const { return getTeamTotalAtk(working_); }
    bool canImprove() const;       // arm() would make the team stronger
    bool changed() const;          // since it was loaded or saved
    bool changedForFight() const;  // so that a fight has to bring it along: empty troops of another kind count too
    bool hasSoldiers() const;
    std::string saveText() const;  // "1_31_5_12|2_0_0_0|…": cell, hero, soldiers' kind and number

    static Value sortTeamData(const Value& cells);  // nine of them, each in its place
    static double getTeamTotalAtk(const Value& cells);

private:
    static void giveBack(Value cell, Value stock);
    static void armBest(const Value& cells, const Value& stock);
    void setCell(int number, const Value& cell) { working_.setAt(number - 1, cell); }

    Value reference_ = sortTeamData({}), working_ = sortTeamData({});
    Value heroes_ = Value::list(), stock_ = Value::list();
};

}  // namespace qv
