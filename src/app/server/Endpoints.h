// What the server's buttons and actions name as their "url": a path, or the key by which serverApi knows it.
#pragma once

#include <string>
#include <string_view>

namespace qv {

std::string endpointPath(std::string_view url);

}  // namespace qv
