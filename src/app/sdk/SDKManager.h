// The platform through which the game was installed: who the player is there, and what it is told about him.
#pragma once

#include <string>

#include "base/Single.h"

namespace qv {

class SDKManager : public Single<SDKManager> {
public:
    const std::string& getPfid() const { return pfid_; }  // platform and channel go with every request
    const std::string& getChid() const { return chid_; }

private:
    std::string pfid_ = "zoruz", chid_;
};

}  // namespace qv
