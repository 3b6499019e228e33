// What hangs on a building of the city: its name and level, how far its work is, and signs that something waits there.
// Stands on the building's name point, as large on every screen.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;
class ProgressBar;
class Sprite;

class BuildingPlate : public Node {
public:
    explicit BuildingPlate(const Value& record);  // the building's own of HOMEMAP_DATA

    void showWork(const Value& queue);  // its record; hidden unless it runs

    struct Signs {
        bool broken = false, red = false, green = false;
    };
    void updateVisibleMethod(Signs);         // a locked building shows none
    void updateVisibleMethod2(bool broken);  // leaves the points as they are
    void setTapIconVisible(bool);            // the hand that points at the building

protected:
    void beforeChildren(Painter&) override;

private:
    void addName(const Value& record);
    void addWork();
    void addSigns(int id);

    bool locked_;
    Node* name_ = nullptr;
    Node* work_ = nullptr;
    ProgressBar* progress_ = nullptr;
    Label* time_ = nullptr;
    Sprite *broken_ = nullptr, *red_ = nullptr, *green_ = nullptr;
    Sprite* tapIcon_ = nullptr;
};

}  // namespace qv
