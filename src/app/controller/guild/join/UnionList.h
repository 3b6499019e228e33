// What a guild is good for, and the two ways into one.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UnionList : public PopCtrl {
public:
    UnionList();

private:
    Node* addWay(Node& content, float x, const char* text, int tab);
};

}  // namespace qv
