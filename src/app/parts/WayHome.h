// The round button at a page's upper right that leads back into the city.
#pragma once

namespace qv {

class BaseCtrl;

void addWayHome(BaseCtrl& page);  // it becomes the page's guildbackBtn

}  // namespace qv
