// The shop, where gems buy goods of five categories.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class Shelves;

class ShopCtrl : public TabPopup {
public:
    ShopCtrl();

private:
    void onTab(int tab, bool first) override;

    Shelves* goods_ = nullptr;
};

}  // namespace qv
