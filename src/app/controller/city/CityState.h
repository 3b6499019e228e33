// How the player left the city's panels. Lasts as long as his login, whatever screens come and go.
#pragma once

#include <optional>

#include "base/Single.h"

namespace qv {

struct CityState : Single<CityState> {
    std::optional<bool> queuesShown{};  // unset until the first panel decides
    bool tasksOpen = false;
};

}  // namespace qv
