// The lord's own pages.
#include "play/Shots.h"

namespace qv {
namespace {

Journey open(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Player& player) {
        player.tap("ico_zhan_0");
        for (const std::string& tap : taps) player.tap(tap);
        player.wait(0.5);
    };
}

const Shot lord("UserInfoCtrl", open({}));
const Shot undead("UserInfoCtrl_undead", open({"btn_sx_1", "lz_203_face", "确定", "ico_zhan_0"}));
const Shot territory("UserInfoCtrl_territory", open({"领地信息"}));
const Shot chronicle("UserInfoCtrl_chronicle", open({"更多信息"}));
const Shot artifacts("UserInfoCtrl_artifacts", open({"神器"}));
const Shot artifact("UserInfoCtrl_artifact", open({"神器", "card_7_707", "装备", "card_7_707"}));
const Shot comparison("UserInfoCtrl_comparison", open({"神器", "card_7_701", "装备", "card_7_701"}));
const Shot head("HeadIconCtrl", open({"btn_sx_1"}));
const Shot settings("UserSettingsCtrl", open({"home_btn_48"}));
const Shot renaming("RenameCtrl", open({"btn_sz_5"}));
const Shot renamed("RenameCtrl_paid", open({"btn_sz_5", "btn_random", "修改", "确定"}));

}  // namespace
}  // namespace qv
