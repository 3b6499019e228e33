// The infirmary: the wounded lie in their rows, kind by kind. A touch on any of them opens the list in which they are
// healed.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class ScrollView;

class HospitalCtrl : public PageCtrl {
public:
    HospitalCtrl();

private:
    void addFrame();
    void askAnew() override;
    void show(const Value& panel);
    void addTroop(Vec2 middle, const Value& troop);
    void openList();

    std::string treatment_{};  // under way when the beds were last looked at
    ScrollView* strip_ = nullptr;
};

}  // namespace qv
