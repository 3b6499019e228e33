// Heroes and equipment are broken up into things, or set back to their beginning for what went into them: four tabs.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class SplitView;

class SplitRebornCtrl : public PageCtrl {
public:
    SplitRebornCtrl();

private:
    void askAnew() override { show(tab_); }  // perhaps what he has chosen is gone
    void show(int tab);

    int tab_ = 1;
    Weak<SplitView> view_;
};

}  // namespace qv
