// Buying with real money, from the touch on the price to the word that it has worked, or why it has not.
#pragma once

#include <functional>

#include "engine/Node.h"

namespace qv {

// `product`: the record with the price, as the server sent it. `paid` is called only while the screen is there.
void buyWithMoney(Node& screen, const Value& product, std::function<void()> paid = {});

}  // namespace qv
