// Heroes: the list, and the pop-up in which they are trained.
#include <algorithm>

#include "play/Company.h"
#include "play/Shots.h"

namespace qv {
namespace {

Journey open(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Player& player) {
        gather(player);
        for (Value hero : heroesOf(player.server().lastLord()))  // the first ones, too, have something to train
            hero.merge({{"star", std::max(2.0, hero["star"].num())}, {"spare", 3}});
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
const Shot spread("HeroFunctionCtrl_spread", open({"资质", "资质", "btn_info_jia.", "btn_info_jia."}));
const Shot rules("Tip_aptitudes", open({"资质", "资质", "btn_info."}));
const Shot famous("HeroFunctionCtrl_super", [](Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        Value hero = addHero(call, 402);
        hero.set("level", 10);
        return Value();
    });
    open({"晨星女王"})(player);
});
const Shot detail("HeroDetailCtrl", open({"资质", "btn_sx_2"}));
const Shot piece("EquipDetailCtrl", open({"资质", "一键装备", "card_3_"}));

}  // namespace
}  // namespace qv
