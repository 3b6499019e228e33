// What a guild is good for, and the two ways into one.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UnionList : public PopCtrl {
public:
    UnionList();

private:
    void addWay(Node& content, float x, const char* text, const char* picture, int tab);
};

}  // namespace qv
