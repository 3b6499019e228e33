// Everything that belongs to one login: the managers and, through them, screens, timers and open requests.
// There is always exactly one; a logout ends it and builds the next, so nothing of a player survives him.
#pragma once

#include "app/controller/city/CityState.h"
#include "app/economy/qvGlobalManager.h"
#include "app/guide/Guide.h"
#include "app/message/Replies.h"
#include "app/message/qvAlertManager.h"
#include "app/message/qvTipManager.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/WatchedFrom.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvResourceManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/sdk/SDKManager.h"
#include "app/server/AppSocket.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/sound/qvSoundManager.h"
#include "app/world/worldSys.h"
#include "kit/face/FigureSizes.h"
#include "kit/qvImageAsyncManager.h"
#include "kit/qvTimeManager.h"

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
    WatchedFrom watchedFrom_;
    FigureSizes figures_;
    qvGuideManager guide_;
    Guide lead_;
    qvAlertManager alerts_;
    qvTipManager tips_;
    ServerLinks links_;
    CityState city_;
    AppSocket socket_;
    Replies replies_;
    qvHttpRequestManager requests_;
    qvImageAsyncManager pictures_;
    qvTimeManager times_;
    qvGlobalManager global_;
    worldSys world_;
    qvSceneManager scenes_;
    qvLayerManager layers_;
};

}  // namespace qv
