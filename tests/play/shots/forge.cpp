// The smithy, and the house where things and heroes are taken apart.
#include "app/navigation/qvSceneManager.h"
#include "play/Company.h"
#include "play/Shots.h"

namespace qv {
namespace {

Journey enter(const char* scene, std::vector<std::string> taps) {
    return [scene, taps = std::move(taps)](Player& player) {
        gather(player);
        gqvSceneManager().replaceSceneWithName(scene);
        player.wait(2);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(0.5);
        }
    };
}

const Shot smithy("BlackSmithCtrl", enter("BlackSmithScene", {}));
const Shot forging("BlackSmithCtrl_forge", enter("BlackSmithScene", {"军团剑"}));
const Shot split("SplitRebornCtrl", enter("SplitRebornScene", {}));
const Shot chosen("SplitRebornCtrl_chosen", enter("SplitRebornScene", {"pa_ico_plus", "确定"}));
const Shot things("SplitRebornCtrl_things", enter("SplitRebornScene", {"装备分解", "pa_ico_plus", "确定"}));
const Shot choice("SplitEquipListCtrl", enter("SplitRebornScene", {"装备分解", "pa_ico_plus"}));
const Shot heroes("SplitEquipListCtrl_heroes", enter("SplitRebornScene", {"pa_ico_plus"}));
const Shot yield("SplitItemsListCtrl", enter("SplitRebornScene", {"装备分解", "pa_ico_plus", "确定", "btn_bz_1."}));
const Shot reborn("SplitRebornCtrl_reborn", enter("SplitRebornScene", {"英雄重生", "pa_ico_plus", "确定"}));

}  // namespace
}  // namespace qv
