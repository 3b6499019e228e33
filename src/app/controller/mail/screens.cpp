#include "app/controller/mail/screens.h"

#include "app/controller/mail/EmailCtrl.h"
#include "app/controller/mail/SendEmail.h"
#include "app/controller/mail/ShareBrower.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "constant/gameSys.h"

namespace qv {

void registerMailScreens() {
    addScreen("EmailCtrl", [](const Value& tab) {
        return std::make_unique<EmailCtrl>(EmailCtrl::Spot{.tab = tab.integer(1)});
    });
    addScreen("SendEmail", [](const Value& letter) { return std::make_unique<SendEmail>(letter); });
    addScreen("ShareBrower", [](const Value& which) { return std::make_unique<ShareBrower>(which); });
    onJump(gameSys::kJump_Action_203, [](const Value& parm) { pushScreen("ShareBrower", parm); });
}

}  // namespace qv
