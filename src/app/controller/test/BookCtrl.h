// For developers: all heroes, soldiers and things by kind, three in a row. A figure opens on a board on which its
// animations can be played one by one.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class BookCtrl : public PopCtrl {
public:
    BookCtrl();

private:
    void choose(int tab);
    void createView(const Value& list);
    void fillBox(Node& cell, Size box, const Value& item);
    void createShowBoard(const Value& item, bool hero);

    Window window_;
    Node* contentNode_ = nullptr;
    int tabTag_ = 1, selType_ = 0;
};

}  // namespace qv
