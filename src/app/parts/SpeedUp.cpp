#include "app/parts/SpeedUp.h"

#include <cmath>

#include "app/navigation/Screens.h"

namespace qv {

bool openSpeedUp(const Value& replyData, const std::string& queueType) {
    if (!replyData["shop_data"].present()) return false;
    pushScreen("BuidingSpeedCtrl", Value{{"data", replyData}, {"type", queueType}});
    return true;
}

int speedUpPrice(double secondsLeft) {
    if (secondsLeft <= 0) return 0;
    return static_cast<int>(std::floor(0.28 * std::pow(secondsLeft / 60, 0.95) + 2 + 0.5));
}

}  // namespace qv
