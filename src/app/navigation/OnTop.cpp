#include "app/navigation/OnTop.h"

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"

namespace qv {

bool isOnTop(const Node& asking) {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    return top && asking.isPartOf(*top);
}

}  // namespace qv
