// What makes the guild's box fill faster.
#pragma once

#include "app/navigation/PopCtrl.h"
#include "kit/Countdown.h"

namespace qv {

class Label;
class Progress;
class TimeNode;

class UnionBoxSpeedCtrl : public PopCtrl {
public:
    explicit UnionBoxSpeedCtrl(const Value& panel);

private:
    void addBox(Node& content, const Value& box);
    void used(const Value& data);
    void setTimes(const Value& whole, const Value& left);
    void show();
    void tick();

    Value need_;
    double whole_ = 0;
    Countdown end_;
    int shown_ = 1;  // seconds left; a second after zero it closes
    Progress* bar_ = nullptr;
    TimeNode* time_ = nullptr;
    Label* nothing_ = nullptr;
};

}  // namespace qv
