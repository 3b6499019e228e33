// The player's bag: all that he owns, a tab for each kind. Dots tell where something waits to be combined or opened.
#pragma once

#include "app/controller/bag/BagContentCtrl.h"

namespace qv {

class BagCtrl : public BagContentCtrl {
public:
    explicit BagCtrl(int tab = 1);
    static int tabOf(const Value& type);  // of things; the first one where none is named

    void onQVEnter() override;
    Node* getTaskButton(int step, const Value& task) override;
};

}  // namespace qv
