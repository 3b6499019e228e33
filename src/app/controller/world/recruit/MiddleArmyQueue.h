// The player's armies that stay where neutral soldiers can be recruited, and when new ones come there.
#pragma once

#include <vector>

#include "app/navigation/PopCtrl.h"
#include "kit/Countdown.h"

namespace qv {

class List;

class MiddleArmyQueue : public PopCtrl {
public:
    MiddleArmyQueue();
    void topCallback() override { load(); }  // an army may have been called back

private:
    struct Army {
        Value record{};
        Countdown next{};
    };
    enum Button { kDetails = 1, kRecruit, kRecall };

    void load();
    void upDateTableView(const Value& data);
    void tick();
    void fill(Node& cell, const Army&);
    void addTexts(Node& cell, const Army&);
    void addButton(Node& cell, Button, const Value& army);

    std::vector<Army> listData_;
    List* list_;
};

}  // namespace qv
