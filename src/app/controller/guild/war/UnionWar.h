// What threatens the guild's members, and the rallies that they call. It follows the server's notices.
#pragma once

#include "app/navigation/PopCtrl.h"
#include "app/parts/army/UseTimes.h"

namespace qv {

class Label;
class List;

class UnionWar : public PopCtrl {
public:
    explicit UnionWar(bool fromGuild);  // else it offers the way there

    void topCallback() override { requestData(); }
    void freeMemory() override;

private:
    void requestData();
    void upDateTableView(const Value& data);
    void fill(Node& cell, std::size_t row);
    void openDetail(const Value& record);
    void press(const Value& record);
    void remove(const Value& rally);

    Value wars_ = Value::list();
    UseTimes steps_;
    List* list_;
    Label* info_;
};

}  // namespace qv
