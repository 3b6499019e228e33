// What is saved of a lord, a guild or a march holds only what has happened so far.
#pragma once

#include <string_view>

#include "base/Value.h"

namespace qv {

// The record of that name in another one, made when it is first needed.
inline Value recordIn(Value owner, std::string_view name) {
    if (!owner[name].present()) owner.set(name, Value::record());
    return owner[name];
}

}  // namespace qv
