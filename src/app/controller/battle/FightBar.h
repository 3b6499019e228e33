// The upper edge of a battle: who fights whom, what is left of both sides, and the time.
#pragma once

#include "battle/FightRecord.h"
#include "engine/Node.h"

namespace qv {

class Label;
class ProgressBar;

class FightBar : public Node {
public:
    explicit FightBar(const fight::Info&);

    void setBlood(fight::Side, double percent);
    void setTime(double seconds);

private:
    struct SideBar {
        ProgressBar *blood = nullptr, *lost = nullptr;  // what was lost just now still shines behind
        Label* percent = nullptr;
        double left = 100;
    };
    void addSide(fight::Side, const std::string& name);
    void showBalance();

    fight::Side own_;  // the blue one
    SideBar sides_[2];
    Label *time_ = nullptr, *balance_ = nullptr;
};

}  // namespace qv
