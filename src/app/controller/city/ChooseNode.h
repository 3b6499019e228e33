// The buttons that pop out of a tapped building: the first raises it, the second enters it. Any touch closes them.
#pragma once

#include <functional>

#include "engine/Node.h"

namespace qv {

class qvButton;

class ChooseNode : public Node {
public:
    // `at`: the building's middle on the screen. `chosen` gets 1 or 2.
    ChooseNode(int building, Vec2 at, std::function<void(int tag)> chosen);

    qvButton* getUpgradeBtn() const { return upgrade_; }    // null where there is nothing to raise
    qvButton* getBuildingBtn() const { return entrance_; }  // null where there is nothing to enter

    void popOut();
    void follow(float way);  // the map moved under it

private:
    Vec2 targetPoint(const qvButton&) const;  // from the building
    qvButton* addButton(const std::string& picture, const std::string& name, int tag);

    std::function<void(int)> chosen_;
    Node* node_;
    qvButton *upgrade_ = nullptr, *entrance_ = nullptr;
};

}  // namespace qv
