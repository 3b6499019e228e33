// What lies ready for a lord on the activities page.
#pragma once

#include <string_view>

#include "practice/server/Server.h"

namespace qv {

// Before he pays for a thing that he lacks and a gift there holds. Absent: none does, or he wants to buy it all the
// same.
Value askPastGifts(const Call&, std::string_view path, int cid);

}  // namespace qv
