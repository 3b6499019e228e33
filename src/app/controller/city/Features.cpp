#include "app/controller/city/Features.h"

#include "app/message/qvAlertManager.h"
#include "app/player/PlayerTables.h"

namespace qv {

bool isLocked(std::string_view id, Unsaid unsaid) {
    const Value open = HOMEMAP_DATA[id]["is_open"];
    return open.present() ? open.is(0) : unsaid == Unsaid::Locked;
}

bool refuseLocked(std::string_view id) {
    if (!isLocked(id)) return false;
    gqvAlertManager().createAlertView1(HOMEMAP_DATA[id]["tips"].text());
    return true;
}

}  // namespace qv
