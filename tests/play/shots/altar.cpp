// The altar and its heroes.
#include "app/navigation/qvResourceManager.h"
#include "app/player/PlayerTables.h"
#include "play/Shots.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

void openAltar(Player& player) {
    for (int i = 0; i < 5 && !player.sees("1_6.png"); ++i) player.drag({900, 300}, {300, 300});
    player.tap("1_6.png");
    player.tap("btn_jz_6");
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
const Shot undead("RecruitHeroCtrl_undead", [](Player& player) {
    gqvResourceManager().setRace(2);
    const Value offers = player.server().lastLord()["altar"]["offers"];
    for (std::size_t i = 0; i < offers.size(); ++i)
        Value(offers.at(i)).set("cid", practiceData("heroes")["firstOffers"]["2"].at(i));
    openAltar(player);
});

// Others are called: so many seconds after the touch.
Shot calling(const char* name, double seconds) {
    return {name, [seconds](Player& player) {
                player.server().happen(player.server().lastLord(), [](Call& call) {
                    did(call, "wake", 30);
                    return Value();
                });
                openAltar(player);
                player.tap("免费刷新");
                player.wait(seconds);
            }};
}
const Shot called[] = {
    calling("RecruitHeroCtrl_calling_1", 0.6), calling("RecruitHeroCtrl_calling_2", 1.7),
    calling("RecruitHeroCtrl_calling_3", 2.2)};
const Shot taken("RecruitHeroCtrl_taken", [](Player& player) {
    openAltar(player);
    player.tap("open_lock");
    player.wait(0.5);
    player.tap("招募", 2);
    player.wait(2);
    player.tap(Vec2{568, 560});
    player.wait(1);
});
const Shot arrived("RecruitHeroCtrl_arrived", [](Player& player) {
    player.server().lastLord()["altar"].set("free", Value{{"cid", 107}, {"ready", player.server().now()}});
    openAltar(player);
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
const Shot wanted("RecruitHeroCtrl_guide_wanted", [](Player& player) {
    const Value hero = player.server().lastLord()["altar"]["offers"].at(0)["cid"];
    GUIDE_DATA.set("recruit_hero", Value{{"parm", {{"card_id", hero}}}, {"content4", "唤醒塔莉娅"}});
    openAltar(player);
});
const Shot preview("RecruitHeroPreviewCtrl", [](Player& player) {
    openAltar(player);
    player.tap("btn_yu");
    player.wait(1);
});

}  // namespace
}  // namespace qv
