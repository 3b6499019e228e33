// What stands on a place of the world map.
#pragma once

namespace qv {

// The `type` of a record.
enum TiledKind {
    TILED_TYPE_MONSTER = 1,
    TILED_TYPE_SM = 5,
    TILED_TYPE_TREE = 90,  // also open ground; the server never sends it
    TILED_TYPE_RES = 103,
    TILED_TYPE_USER = 104,
    TILED_TYPE_GHBoss = 105,
    TILED_TYPE_Ruins = 106,
    TILED_TYPE_GuideBoss = 107,
    TILED_TYPE_Zhaomu = 108,
    TILED_TYPE_YaoSai = 109,
    TILED_TYPE_QiJi = 110,
};
constexpr bool isAttackable(int kind) {  // fights back when an army comes
    return kind == TILED_TYPE_MONSTER || kind == TILED_TYPE_GHBoss || kind == TILED_TYPE_GuideBoss;
}

// The `status` of what has befallen a place.
namespace tiledState {
inline constexpr int kShielded = 3, kBurning = 4, kBlessed = 6;
}

}  // namespace qv
