// One hero or soldier on the field: his figure with the signs of what ails or shields him, and a hero's bar of blood.
#pragma once

#include <vector>

#include "battle/BattleSim.h"
#include "kit/face/UnitFigure.h"

namespace qv {

class ProgressBar;

class FieldUnit {
public:
    // Figures stand among the armies, bars above everybody.
    FieldUnit(const fight::UnitState&, bool enemy, Node& armies, Node& signs);

    UnitFigure& figure() const { return *figure_; }
    void follow(double seconds);             // goes on to where the rules have him
    void play(fight::Pose, double seconds);  // of one pass
    void setBlood(double share);
    void mark(fight::Marker, bool on);
    void revive();

    Vec2 foot() const { return figure_->position(); }
    Vec2 head() const;
    const fight::UnitState& state() const { return unit_; }
    bool enemy() const { return enemy_; }

private:
    struct Sign {
        fight::Marker marker;
        Node* node;
    };
    void addBar(Node& signs, bool enemy);
    void turn(double seconds);
    void stand();  // puts everything where he is now
    void fall();

    const fight::UnitState& unit_;  // as the rules keep it up to date
    bool enemy_;
    UnitFigure* figure_;
    Node* bar_ = nullptr;
    ProgressBar* blood_ = nullptr;
    std::vector<Sign> signs_;
    Vec2 from_, to_, at_;  // his way during the present tick of the rules
    double onTheWay_ = 0;  // seconds since it began
    bool facesRight_;      // as he is drawn
    double turning_ = 0;   // for so long he has looked the other way
};

}  // namespace qv
