// Form bodies, as requests carry them: "name=value&name=value".
// Only what would change the fields is escaped; Chinese text and "=" in values stay as they are.
#pragma once

#include <string>
#include <string_view>

#include "base/Value.h"

namespace qv {

std::string formBody(const Value& fields);  // lists and records are left out, false is an empty text
Value readForm(std::string_view body);      // every value as text

}  // namespace qv
