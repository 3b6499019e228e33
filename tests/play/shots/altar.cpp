// The altar and its heroes.
#include "app/player/PlayerTables.h"
#include "play/Shots.h"

namespace qv {
namespace {

void openAltar(Player& player) {
    for (int i = 0; i < 5 && !player.sees("1_6.png"); ++i) player.drag({900, 300}, {300, 300});
    player.tap("1_6.png");
    player.tap("btn_jz_6.png");
    player.wait(2);
}

const Shot altar("RecruitHeroCtrl", openAltar);
const Shot woken("RecruitHeroCtrl_woken", [](Player& player) {
    openAltar(player);
    player.tap("免费");
    player.wait(0.5);
    player.tap("招募");
    player.wait(2);
    player.tap(Vec2{568, 560});
    player.tap("刷新");
    player.wait(3);
});
const Shot about("RecruitHeroCtrl_tip", [](Player& player) {
    openAltar(player);
    player.tap({142, 400});
    player.wait(0.5);
});
const Shot guided("RecruitHeroCtrl_guide", [](Player& player) {
    GUIDE_DATA.set("recruit_hero", Value{{"parm", {{"card_id", 1}}}, {"content2", "英雄为灵魂而来，先看看你有多少"}});
    openAltar(player);
});
const Shot preview("RecruitHeroPreviewCtrl", [](Player& player) {
    openAltar(player);
    player.tap("btn_yu");
    player.wait(1);
});

}  // namespace
}  // namespace qv
