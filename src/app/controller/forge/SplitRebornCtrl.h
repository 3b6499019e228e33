// Heroes and equipment are broken up into things, or set back to their beginning for what went into them: four tabs.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class SplitView;

class SplitRebornCtrl : public PageCtrl {
public:
    explicit SplitRebornCtrl(const Value& piece = {});  // of equipment, chosen to be broken up

private:
    void show(int tab, const Value& chosen);

    Weak<SplitView> view_;
};

}  // namespace qv
