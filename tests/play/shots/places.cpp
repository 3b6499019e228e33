// What opens over the world map: details of places and lords.
#include "play/OnTheMap.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

Shot detailOf(const char* name, int kind) {
    return {name, [kind](Player& player) {
                onTheMap::open(player);
                onTheMap::tapPlace(player, kind);
                if (player.sees("详情")) player.tap("详情");
                player.wait(1);
            }};
}

const Shot monster = detailOf("NPCInfo", TILED_TYPE_MONSTER);
const Shot field = detailOf("NPCInfo_field", TILED_TYPE_RES);
const Shot ruin = detailOf("NPCInfo_ruin", TILED_TYPE_Ruins);
const Shot camp = detailOf("NPCInfo_camp", TILED_TYPE_Zhaomu);
const Shot lord = detailOf("NPCInfo_lord", TILED_TYPE_USER);

}  // namespace
}  // namespace qv
