// The barracks and the infirmary.
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "play/Mates.h"
#include "play/Shots.h"
#include "play/Wounded.h"
#include "practice/server/Server.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/worldmap/Marches.h"

namespace qv {
namespace {

void openBarracks(Player& player) {
    gqvSceneManager().replaceSceneWithName("RecruitArmyScene");
    player.wait(2);
}

const Shot barracks("RecruitArmyCtrl", openBarracks);
const Shot away("RecruitArmyCtrl_away", [](Player& player) {
    const Value lord = player.server().lastLord();
    player.server().happen(lord, [&](Call& call) {
        sendMarch(call, kHunting, nearest(call, LandKind::Monster), {Band{heroesOf(lord).front(), {{101, 48}}}});
        return Value();
    });
    openBarracks(player);
});
const Shot riders("RecruitArmyCtrl_riders", [](Player& player) {
    openBarracks(player);
    player.tap("骑兵招募");
    player.wait(1);
});
const Shot resources("BuidingResListCtrl", [](Player& player) {
    openBarracks(player);
    player.tap("ico_money_5");
    player.wait(1);
});
const Shot recruiting("RecruitArmyPopCtrl", [](Player& player) {
    openBarracks(player);
    player.tap("招募");
    player.wait(1);
});

void openInfirmary(Player& player) {
    wound(player, {{"101", 36}, {"102", 12}, {"201", 18}, {"301", 7}, {"401", 9}});
    gqvSceneManager().replaceSceneWithName("HospitalScene");
    player.wait(2);
}

void openWounded(Player& player) {
    openInfirmary(player);
    player.tap("home_btn_25");
    player.wait(1);
}

const Shot infirmary("HospitalCtrl", openInfirmary);
const Shot emptyBeds("HospitalCtrl_empty", [](Player& player) {
    gqvSceneManager().replaceSceneWithName("HospitalScene");
    player.wait(2);
});
const Shot wounded("HospitalPopCtrl", openWounded);
const Shot healing("HospitalPopCtrl_healing", [](Player& player) {
    openWounded(player);
    player.tap("全部");
    player.tap("治疗");
    player.wait(3);
});
const Shot sacking("HospitalPopCtrl_sack", [](Player& player) {
    openWounded(player);
    player.tap("btn_min");
    player.wait(1);
});

const Shot support("UserCenterCtrl_support", [](Player& player) {
    onTheMap::visitMate(player);
    player.tap("支援");
    player.wait(1);
});
const Shot march("UserCenterCtrl", [](Player& player) {
    const auto line = [](const char* title, const char* content) {
        return Value{{"title", title}, {"content", content}};
    };
    pushScreen(
        "UserCenterCtrl",
        Value::record(
            {{"queue_id", 7},
             {"base",
              Value::record(
                  {{"face", {{"type", 1}, {"ico", 104}, {"sort", 3}}},
                   {"title", "长夜的部队"},
                   {"content", Value::list({line("坐标", "[color=#FFD65A]312:88[/color]"), line("到达", "01:20")})}})},
             {"info", Value::list({Value{{"type", 4}, {"content", "他们在林边扎营，等天亮再走。"}}})}}));
    player.wait(1);
});

}  // namespace
}  // namespace qv
