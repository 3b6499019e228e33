#pragma once

namespace qv {

void registerNoticeScreens();  // alarms of every scene, announcements

}  // namespace qv
