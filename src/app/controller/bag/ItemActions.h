// How each thing of the bag is shown, and what its buttons do. The server's word for it is the thing's `func`.
#pragma once

#include <memory>

#include "base/Value.h"

namespace qv {

class BagContentCtrl;
class ItemPanel;

std::unique_ptr<ItemPanel> createItemPanel(BagContentCtrl&, const Value& item);  // null: nothing is known of its kind

}  // namespace qv
