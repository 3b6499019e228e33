#include "app/navigation/OnTop.h"

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"

namespace qv {

bool isOnTop(const Node& asking) {
    const Node *node = &asking, *top = gqvLayerManager().topLayer();
    while (node && node != top) node = node->parent();
    return node != nullptr;
}

}  // namespace qv
