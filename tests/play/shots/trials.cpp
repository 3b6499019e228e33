// Screens for developers: they can be opened by their names only.
#include <algorithm>

#include "app/navigation/Screens.h"
#include "engine/Stage.h"
#include "kit/FxPlayer.h"
#include "play/Shots.h"

namespace qv {
namespace {

bool casts(const Node& node) {
    return dynamic_cast<const FxPlayer*>(&node) ||
           std::ranges::any_of(node.children(), [](const auto& child) { return casts(*child); });
}

// A skill of the list in the middle of a battle, so many seconds after the hero began to cast it.
Shot skillBattle(const std::string& name, int index, double seconds) {
    return Shot(
        "FightSkillCtrl_" + name,
        [=](Player& player) {
            pushScreen("FightSkillCtrl", index);
            for (int i = 0; i < 300 && !casts(Stage::get().root()); ++i) player.wait(0.05);
            player.wait(seconds);
        },
        Player::At::EmptyScene);
}
const Shot battles[] = {
    skillBattle("fire", 40, 1.35),
    skillBattle("ice", 48, 1.4),
    skillBattle("swords", 69, 1.6),
    skillBattle("dragon", 62, 1.6),
};
const Shot skillList(
    "FightSkillCtrl_list",
    [](Player& player) {
        pushScreen("FightSkillCtrl");
        player.wait(1);
        player.tap("技能列表");
        player.wait(0.5);
    },
    Player::At::EmptyScene);
const Shot book(
    "BookCtrl",
    [](Player& player) {
        pushScreen("BookCtrl");
        player.wait(1.5);
    },
    Player::At::EmptyScene);
const Shot bookFigure(
    "BookCtrl_figure",
    [](Player& player) {
        pushScreen("BookCtrl");
        player.wait(1.5);
        player.tap(Vec2{Stage::get().view().w / 2 - 268, 400});
        player.wait(0.5);
        player.tap("attack");
        player.wait(0.3);
    },
    Player::At::EmptyScene);
const Shot bookThings(
    "BookCtrl_things",
    [](Player& player) {
        pushScreen("BookCtrl");
        player.wait(1.5);
        player.tap("道具");
        player.wait(1);
    },
    Player::At::EmptyScene);
const Shot measured(
    "SpinCtrl",
    [](Player& player) {
        pushScreen("SpinCtrl", 101);
        player.wait(1);
    },
    Player::At::EmptyScene);

}  // namespace
}  // namespace qv
