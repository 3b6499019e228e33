// Speeding up what takes time. Every reply that offers it carries `shop_data`.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

bool openSpeedUp(const Value& replyData, const std::string& queueType);  // false when nothing was offered
int speedUpPrice(double secondsLeft);                                    // for finishing at once

}  // namespace qv
