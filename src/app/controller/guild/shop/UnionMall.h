// The guild's shop: members buy with their honour what leading members have put there from the guild's credit.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class AmountLine;
class Label;
class List;
class qvButton;

class UnionMall : public TabPopup {
public:
    UnionMall();

private:
    void onTab(int tab, bool first) override;
    void addBalance(Node& content);
    void show(const Value& data);
    void bought(const Value& data);
    void fill(Node& cell, std::size_t row);
    void addCard(Node& cell, const Value& goods, float middle);
    int source() const;  // as the buying pop-up knows this tab
    void press(const Value& goods);
    void showLog();

    Value goods_;
    List* list_;
    AmountLine* balance_ = nullptr;
    Label *title_ = nullptr, *msg_ = nullptr;
    qvButton* log_ = nullptr;
};

}  // namespace qv
