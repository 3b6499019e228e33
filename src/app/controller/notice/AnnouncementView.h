// The game's announcements. A phone shows their page in the window. Elsewhere a plain text (its address ends in ".txt")
// is read here, and any other page opens in the player's browser.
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
