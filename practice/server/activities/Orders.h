// What a lord has bought with real money.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

std::string gemProduct(const Value& price);
int dayPaid(const Value& lord, const Value& product);  // 0: never

}  // namespace qv
