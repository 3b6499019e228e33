// Form bodies, as requests carry them: "name=value&name=value".
// Only what would change the fields is escaped; Chinese text and "=" in values stay as they are.
#pragma once

#include <string>
#include <string_view>

#include "base/Value.h"

namespace qv {

std::string formBody(const Value& fields);  // lists and records are left out, false is an empty text
Value readForm(std::string_view body);      // every value as text

// As web pages write them: everything but letters, digits, "." and "-" is escaped, a line feed becomes two signs.
std::string urlencode(const Value&);
std::string urldecode(std::string_view text);

}  // namespace qv
