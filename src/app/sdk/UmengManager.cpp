#include "app/sdk/UmengManager.h"

#include "native/NativeBridge.h"

namespace qv::UmengManager {

void addEvent(std::string_view id, std::string_view label) {
    NativeBridge::get().call(
        "tools/GameTools", "sendUmengCustomEvent", Value{{"event", std::string(id)}, {"label", std::string(label)}});
}

void setUserLevelId(const Value& level) {
    NativeBridge::get().call("tools/GameTools", "umengSetUserLevelId", Value{{"level", level}});
}

}  // namespace qv::UmengManager
