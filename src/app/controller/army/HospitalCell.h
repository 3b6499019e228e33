// A kind of soldiers and how many of them: to be healed in the infirmary, or to go along on a march.
//     cell.add<HospitalCell>(cell.size(), troop, HospitalCellOptions{.most = 30, .chosen = 5, .changed = …});
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class Label;

struct HospitalCellOptions {
    int most = 0, chosen = 0;
    Callback<int> changed{};       // by the player
    std::function<void()> sack{};  // a button to send some of them away for good
    Node* boxNode = nullptr;       // the list in which it scrolls
};

class HospitalCell : public Node {
public:
    HospitalCell(Size, const Value& troop, HospitalCellOptions);

private:
    void show(int count);

    HospitalCellOptions options_;
    Label* count_;
    float room_ = 0;  // for it
};

}  // namespace qv
