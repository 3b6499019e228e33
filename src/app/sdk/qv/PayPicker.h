// The ways to pay for an order, as a list over everything.
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"

namespace qv {

// `chosen` gets the method's record; absent when the player closes the list.
void createPayUI(const Value& methods, const std::string& price, std::function<void(const Value& method)> chosen);

}  // namespace qv
