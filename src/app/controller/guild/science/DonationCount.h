// How often a member may still donate, growing again with time.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class DonationCount : public Node {
public:
    explicit DonationCount(const Value& count);  // `value`, `max`, `retime` for one, `remain` gone of the first
};

}  // namespace qv
