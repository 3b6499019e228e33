// What is heard when a button is pressed. Without such a service buttons are silent.
#pragma once

#include "base/Single.h"

namespace qv {

class ButtonSound : public Single<ButtonSound> {
public:
    virtual ~ButtonSound() = default;
    virtual void play() = 0;
};

}  // namespace qv
