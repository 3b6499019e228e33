// A report that somebody shares: opened by a link in the chat.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class ShareBrower : public PopCtrl {
public:
    explicit ShareBrower(const Value& which);  // as the link names it
};

}  // namespace qv
