#include "app/parts/Features.h"

#include "app/message/qvAlertManager.h"
#include "app/player/PlayerTables.h"
#include "engine/Node.h"

namespace qv {

bool isLocked(std::string_view id, Unsaid unsaid) {
    const Value open = HOMEMAP_DATA[id]["is_open"];
    return open.present() ? open.is(0) : unsaid == Unsaid::Locked;
}

void showLock(Node& sign, std::string_view id, Unsaid unsaid) {
    if (HOMEMAP_DATA[id].present() || unsaid == Unsaid::Open) sign.setVisible(isLocked(id, unsaid));
}

bool refuseLocked(std::string_view id) {
    if (!isLocked(id)) return false;
    gqvAlertManager().createAlertView1(HOMEMAP_DATA[id]["tips"].text());
    return true;
}

}  // namespace qv
