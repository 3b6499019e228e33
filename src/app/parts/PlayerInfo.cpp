#include "app/parts/PlayerInfo.h"

#include "app/navigation/Screens.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/world.h"

namespace qv {

void showPlayerInfo(Node& asking, const Value& uid) {
    constexpr int kPlayer = 11;  // of the map's questions
    askToShow(asking, serverApi::world_datainfo, Value{{"type", kPlayer}, {"uid", uid}}, [](const Value& lord) {
        pushScreen("NPCInfo", lord);
    });
}

}  // namespace qv
