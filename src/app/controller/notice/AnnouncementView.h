// The game's announcements. A plain text (its address ends in ".txt") is read here; any other page of the web opens
// in the player's browser.
#pragma once

#include <string>

#include "app/navigation/PopCtrl.h"

namespace qv {

class AnnouncementView : public PopCtrl {
public:
    explicit AnnouncementView(const std::string& address);

private:
    void read(Node& panel, const std::string& address);
};

}  // namespace qv
