// A row of a list with up to four soldiers who can be hired.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class RecruitSoldierCell : public Node {
public:
    enum Tag { kInfo = 1, kRecruit = 2 };  // the buttons of an offer
    using Pressed = std::function<void(const Value& record, Tag)>;

    explicit RecruitSoldierCell(Size size) { setSize(size); }

    // `info` is the price of who can be hired (`status` 1), else why he cannot. Touches count inside the list alone.
    void setData(const Value& records, const Pressed&, Node* boxNode = nullptr);

private:
    void addOffer(float x, const Value& record, const Pressed&, Node* boxNode);
};

}  // namespace qv
