// What threatens the guild's members, and the rallies that they call. It follows the server's notices.
#pragma once

#include <vector>

#include "app/navigation/PopCtrl.h"
#include "kit/Countdown.h"

namespace qv {

class Label;
class List;

class UnionWar : public PopCtrl {
public:
    explicit UnionWar(bool fromGuild);  // else it offers the way there

    void topCallback() override;
    void freeMemory() override;

private:
    void requestData();
    void upDateTableView(const Value& data);
    void fill(Node& cell, std::size_t row);
    void tick();
    void openDetail(const Value& record);
    void press(const Value& record);
    void remove(const Value& rally);

    Value wars_ = Value::list();
    std::vector<Countdown> ends_;
    bool due_ = false;  // a step has ended
    List* list_;
    Label* info_;
};

}  // namespace qv
