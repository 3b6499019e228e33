// Gold, stamina and diamonds at the top of a page. A touch explains the first two and opens the shop for the third.
#pragma once

#include <array>

#include "engine/Node.h"

namespace qv {

class Label;

class MoneyView : public Node {
public:
    MoneyView();
    void updataView();
    void onEnter() override;

private:
    Label* createMoneyNode(int tag);

    std::array<Label*, 3> texts_{};
};

}  // namespace qv
