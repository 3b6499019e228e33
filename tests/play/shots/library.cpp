// The lord's magic books.
#include "app/navigation/Screens.h"
#include "play/Shots.h"
#include "practice/server/Deeds.h"

namespace qv {
namespace {

Shot books(const char* name, std::vector<std::string> taps) {
    return Shot(name, [taps = std::move(taps)](Player& player) {
        player.server().happen(player.server().lastLord(), [](Call& call) {
            for (const char* deed : {"built", "march", "stage"}) did(call, deed, 10);
            return Value();
        });
        pushScreen("SkillBookCtrl");
        player.wait(0.5);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(0.5);
        }
    });
}

const Shot all = books("SkillBookCtrl", {});
const Shot open = books("SkillBookCtrl_book", {"工匠的晨祷"});
const Shot used = books("SkillBookCtrl_used", {"工匠的晨祷", "启用"});

}  // namespace
}  // namespace qv
