// Above the screens of every scene: while enemies march on the player's city, the whole screen flashes until he
// silences it, and a button leads to what is known about them; likewise while help is on its way.
#pragma once

#include "app/navigation/BaseCtrl.h"

namespace qv {

struct AlarmLook;

class NotificationCtrl : public BaseCtrl {
public:
    NotificationCtrl();

private:
    void update();
    void showAlarm();
    void openNotices();

    int warning_ = 0, support_ = 0;    // as the player's data last told
    const AlarmLook* look_ = nullptr;  // of the alarm that shows: enemies come first
    Node* alarm_ = nullptr;
};

}  // namespace qv
