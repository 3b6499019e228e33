// The round button at a page's upper right that leads back into the city, or to where the page was opened.
#pragma once

#include <functional>

namespace qv {

class BaseCtrl;

// It becomes the page's guildbackBtn.
void addWayHome(BaseCtrl& page);
void addWayBack(BaseCtrl& page, std::function<void()> back);

}  // namespace qv
