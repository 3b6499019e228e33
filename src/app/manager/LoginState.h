// Everything that belongs to one login: the managers and, through them, screens, timers and open requests.
// There is always exactly one; a logout ends it and builds the next, so nothing of a player survives him.
#pragma once

#include "app/controller/city/CityState.h"
#include "app/manager/ServerAction.h"
#include "app/manager/TaskEngine.h"
#include "app/manager/qvAlertManager.h"
#include "app/manager/qvGlobalManager.h"
#include "app/manager/qvGuideManager.h"
#include "app/manager/qvHttpRequestManager.h"
#include "app/manager/qvImageAsyncManager.h"
#include "app/manager/qvLayerManager.h"
#include "app/manager/qvResourceManager.h"
#include "app/manager/qvSceneManager.h"
#include "app/manager/qvSoundManager.h"
#include "app/manager/qvTimeManager.h"
#include "app/manager/qvTipManager.h"
#include "app/sdk/SDKManager.h"
#include "app/socket/AppSocket.h"
#include "app/world/worldSys.h"

namespace qv {

class LoginState {
public:
    LoginState();
    ~LoginState();

private:
    // Ended from the last to the first: screens go before the services they use.
    SDKManager platform_;
    qvSoundManager sound_;
    qvResourceManager resources_;
    TaskEngine tasks_;
    qvGuideManager guide_;
    qvAlertManager alerts_;
    qvTipManager tips_;
    ServerLinks links_;
    CityState city_;
    AppSocket socket_;
    qvHttpRequestManager requests_;
    qvImageAsyncManager pictures_;
    qvTimeManager times_;
    qvGlobalManager global_;
    worldSys world_;
    qvSceneManager scenes_;
    qvLayerManager layers_;
};

}  // namespace qv
