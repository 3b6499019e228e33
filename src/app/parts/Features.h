// Which buildings and entries of the city are open. The server says so in HOMEMAP_DATA and tells why not.
#pragma once

#include <string_view>

#include "base/Value.h"

namespace qv {

class Node;

// How a record counts that does not say whether it is open.
enum class Unsaid { Open, Locked };

bool isLocked(std::string_view id, Unsaid = Unsaid::Open);
void showLock(Node& sign, std::string_view id, Unsaid);  // without any record the sign stays as it is
bool refuseLocked(std::string_view id);                  // true for a locked one: the player has been told why

}  // namespace qv
