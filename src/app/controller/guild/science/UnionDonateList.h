// Who has earned the most honour by donations: today, this week, ever.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class Label;
class List;

class UnionDonateList : public TabPopup {
public:
    UnionDonateList();

private:
    void onTab(int tab, bool first) override;

    Value members_;
    List* list_;
    Label* msg_;
};

}  // namespace qv
