// What the lord's land does for him: groups of bonuses, some of which run out.
#pragma once

#include <vector>

#include "app/navigation/PopCtrl.h"
#include "kit/Countdown.h"

namespace qv {

class List;

class TurfPopCtrl : public PopCtrl {
public:
    TurfPopCtrl();
    void topCallback() override { load(); }

private:
    void load();
    void fill(Node& cell, const Value& group);
    void addBonus(Node& row, const Value& bonus);
    float addTime(Node& row, const Value& bonus);  // gives its left edge
    void press(const Value& button);

    Value groups_ = Value::list();
    std::vector<Countdown> ends_;  // of the bonuses that run out
    List* list_;
};

}  // namespace qv
