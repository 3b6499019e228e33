// The game servers to choose from, two in a row, in the place of the server bar.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class ServerListView : public Node {
public:
    ServerListView(const Value& servers, std::function<void(const Value& server)> chosen);  // closes before the call
};

}  // namespace qv
