// Heroes: the list, and the pop-up in which they are trained.
#include "play/Company.h"
#include "play/Shots.h"

namespace qv {
namespace {

Journey open(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Player& player) {
        gather(player);
        player.tap("home_btn_1.");
        player.wait(0.5);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(0.5);
        }
    };
}

const Shot list("HeroListCtrl", open({}));
const Shot equipment("HeroFunctionCtrl_equip", open({"资质"}));
const Shot levels("HeroFunctionCtrl_level", open({"资质", "升级", "自动选择"}));
const Shot stars("HeroFunctionCtrl_stars", open({"资质", "进阶"}));
const Shot skills("HeroFunctionCtrl_skills", open({"资质", "技能"}));
const Shot aptitude("HeroFunctionCtrl_aptitude", open({"资质", "资质"}));
const Shot detail("HeroDetailCtrl", open({"资质", "btn_sx_2"}));
const Shot piece("EquipDetailCtrl", open({"资质", "一键装备", "card_3_"}));

}  // namespace
}  // namespace qv
