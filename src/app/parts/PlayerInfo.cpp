#include "app/parts/PlayerInfo.h"

#include "app/navigation/OnTop.h"
#include "app/navigation/Screens.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/world.h"

namespace qv {

void showPlayerInfo(Node& asking, const Value& uid) {
    constexpr int kPlayer = 11;  // of the map's questions
    ask(asking, serverApi::world_datainfo, Value{{"type", kPlayer}, {"uid", uid}}, [&asking](const Value& lord) {
        if (isOnTop(asking)) pushScreen("NPCInfo", lord);
    });
}

}  // namespace qv
