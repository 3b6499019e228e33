// For those without a guild: one tab finds a guild to join, the other founds a new one.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class UnionCreate : public TabPopup {
public:
    explicit UnionCreate(const Value& options);  // `jump_type` 2: to found one

    void topCallback() override;
    void askAnew() override {}  // what he has typed would be gone

private:
    void onTab(int tab, bool first) override;

    Window window_;
    Node* view_ = nullptr;
};

}  // namespace qv
