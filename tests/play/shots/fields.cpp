// The fields outside the walls.
#include "app/navigation/Screens.h"
#include "app/navigation/qvResourceManager.h"
#include "app/navigation/qvSceneManager.h"
#include "engine/Stage.h"
#include "play/Mates.h"
#include "play/Shots.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"

namespace qv {
namespace {

// Buildings of all ages.
void openFields(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        const int built[][3] = {{1, 13, 14}, {2, 14, 9}, {3, 15, 2},  {4, 13, 5}, {5, 16, 9},
                                {6, 17, 13}, {7, 14, 2}, {8, 15, 13}, {9, 13, 1}};
        for (const auto& [place, kind, level] : built)
            call.lord["field"].set(
                std::to_string(place),
                Value{{"bg", 1}, {"ico", kind}, {"build_id", kind}, {"level", level}, {"pos", place}});
        for (const char* money : {"5", "6", "9"}) addMoney(call.lord, money, 20000);
        return Value();
    });
    gqvSceneManager().replaceSceneWithName("ResBuildScene");
    player.wait(2);
}

const Shot fields("ResBuildCtrl", openFields);
const Shot undead("ResBuildCtrl_undead", [](Player& player) {
    gqvResourceManager().setRace(2);
    openFields(player);
});
const Shot choice("ResBuildCtrl_choice", [](Player& player) {
    openFields(player);
    player.drag({900, 400}, {500, 400});
    player.wait(1);
    player.tap("zy_tile");
    player.wait(1);
});
const Shot higher("BuidingUpgradeCtrl_field", [](Player& player) {
    openFields(player);
    player.tap("res_icon_15");
    player.wait(1);
});
const Shot bonuses("TurfPopCtrl", [](Player& player) {
    player.tap("home_btn_46");
    player.wait(1);
});
const Shot spells("TurfPopCtrl_spell", [](Player& player) {
    pushScreen("SkillBookCtrl", Value{{"tab", 2}});
    player.wait(1);
    player.tap("可启用");
    player.tap("启用");
    player.wait(0.5);
    gqvLayerManager().popByName("HomeMapCtrl");
    player.tap("home_btn_46");
    player.wait(1);
});
const Shot sending("SendResCtrl", [](Player& player) {
    onTheMap::visitMate(player);
    player.tap("运输");
    player.wait(0.5);
    const Vec2 knob{Stage::get().view().w / 2 - 238, Stage::get().view().h / 2 + 167};
    player.drag(knob, knob + Vec2{90, 0});
    player.wait(1);
});

}  // namespace
}  // namespace qv
