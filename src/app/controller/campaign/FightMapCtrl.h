// For developers: the chapters of a file, to see whether their stages stand well on the paintings. It fights nothing.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class ScrollView;

class FightMapCtrl : public PageCtrl {
public:
    FightMapCtrl();

private:
    void addChooser();
    void showChapter(std::size_t number);  // from 1

    Value chapters_;
    ScrollView* scroll_ = nullptr;
    Node* chapter_ = nullptr;
};

}  // namespace qv
