// One kind of soldier in full: how he looks, how many the player has, and the button that recruits more.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

class SoldierPanel : public Node {
public:
    SoldierPanel(const Value& kind, std::function<void()> recruit);
    qvButton* recruitButton() const { return recruit_; }  // null while he cannot be recruited

private:
    void addOwned(const Value& kind);

    qvButton* recruit_ = nullptr;
};

}  // namespace qv
