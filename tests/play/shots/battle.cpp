// A battle from its first step to its spoils.
#include "app/constant/serverApi.h"
#include "app/server/qvHttpRequestManager.h"
#include "play/Shots.h"

namespace qv {
namespace {

// Whole armies against each other, after so many seconds.
Journey battle(double seconds) {
    return [seconds](Player& player) {
        gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight grand"}});
        player.waitFor("vs_1");
        player.wait(seconds);
    };
}

const std::vector<Shot> course = [] {
    std::vector<Shot> shots;
    for (const int second : {0, 1, 2, 3, 4, 5, 6, 8, 10, 13, 16, 20})
        shots.emplace_back("FightCtrl_" + std::to_string(second / 10) + std::to_string(second % 10), battle(second));
    return shots;
}();

}  // namespace
}  // namespace qv
