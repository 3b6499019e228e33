// The game's announcements: a page of the web, which opens in the player's browser.
#pragma once

#include <string>

#include "app/navigation/PopCtrl.h"

namespace qv {

class AnnouncementView : public PopCtrl {
public:
    explicit AnnouncementView(const std::string& address);
};

}  // namespace qv
