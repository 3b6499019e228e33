// A battle from its first step to its spoils.
#include "app/constant/serverApi.h"
#include "app/server/qvHttpRequestManager.h"
#include "play/Shots.h"

namespace qv {
namespace {

// The first stage of the campaign, fought for so many seconds.
Journey stage(double seconds) {
    return [seconds](Player& player) {
        gqvHttpRequestManager().send(0, serverApi::fight_stage_normal, Value{{"id", 101}});
        player.waitFor("vs_1");
        player.wait(seconds);
    };
}

const Shot begin("FightCtrl_stage_0", stage(0.1));
const Shot march("FightCtrl_stage_1", stage(2));
const Shot melee("FightCtrl_stage_2", stage(5));

}  // namespace
}  // namespace qv
