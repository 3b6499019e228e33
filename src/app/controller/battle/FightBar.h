// The upper edge of a battle: who fights whom, what is left of both sides, and the time.
#pragma once

#include "battle/BattleSim.h"
#include "engine/Node.h"

namespace qv {

class Label;
class ProgressBar;

class FightBar : public Node {
public:
    FightBar(const fight::Info&, const fight::BattleSim&);  // as it stands now

    void follow(const fight::Event&);

private:
    struct SideBar {
        ProgressBar* blood = nullptr;
        Label* percent = nullptr;
    };
    void addSide(fight::Side, const std::string& name);
    void setBlood(fight::Side, double percent);
    void setTime(double seconds);

    fight::Side own_;  // the blue one
    SideBar sides_[2];
    Label* time_ = nullptr;
};

}  // namespace qv
