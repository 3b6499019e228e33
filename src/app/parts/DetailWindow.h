// A window in two halves, about one thing: a plate for its picture, and at its right the window with the rest.
#pragma once

#include "engine/Geometry.h"

namespace qv {

class Node;
class PopCtrl;

struct DetailWindow {
    Node *left = nullptr, *right = nullptr;
};

DetailWindow addDetailWindow(PopCtrl&, Size left, Size right);

}  // namespace qv
