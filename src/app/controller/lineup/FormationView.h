// The nine cells of a team on their board, as arranged on the line-up page, before a fight and in the arena. Heroes are
// tapped, and dragged onto each other; one finger moves one of them, and a touch that is broken off moves nobody.
//     board->add<FormationView>(Formation::Page)->show(team.cells());
#pragma once

#include <array>
#include <functional>

#include "app/controller/lineup/FormationCell.h"
#include "engine/Touch.h"

namespace qv {

enum class Formation { Page, Board };  // the whole page, or a board in a pop-up: nearer rows are larger there

class FormationView : public Node {
public:
    explicit FormationView(Formation);

    void show(const Value& cells);
    void show(int cell, const Value& record) { cells_[cell - 1]->show(record); }
    FormationCell& cell(int number) const { return *cells_[number - 1]; }

    std::function<void(int cell)> tapped{};               // of a hero
    std::function<void(int from, int onto)> exchanged{};  // without it heroes stay where they are
    std::function<bool(int from, int onto)> allowed{};    // absent: all; onto 0: whether he can be moved at all

    // A hero is carried over the board from elsewhere: the cell that would take him, lit up; 0: none.
    int offer(Vec2 screen, int only = 0);
    void endOffer();

    void onExit() override;

private:
    int heroAt(Vec2 screen, int from = 0) const;  // his cell, to exchange with that one; 0: nobody
    bool began(const Touch&);
    void moved(const Touch&);
    void ended(const Touch&, bool counts);
    void setTarget(int cell);
    void setOthers(FormationCell::Light);

    std::array<FormationCell*, kTeamCells> cells_{};
    int held_ = 0, target_ = 0;  // cells; 0: none
    int finger_ = 0;
    bool dragging_ = false;
};

}  // namespace qv
