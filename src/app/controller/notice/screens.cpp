#include "app/controller/notice/screens.h"

#include "app/controller/notice/AnnouncementView.h"
#include "app/controller/notice/NotificationCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerNoticeScreens() {
    addScreen("NotificationCtrl", [](const Value&) { return std::make_unique<NotificationCtrl>(); });
    addScreen(
        "AnnouncementView", [](const Value& address) { return std::make_unique<AnnouncementView>(address.text()); });
}

}  // namespace qv
