// The house of the stars: the wheel and the cards.
#include "app/navigation/qvSceneManager.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

constexpr const char* kCards = "/act/shuffle_cards";

void enter(Player& player) {
    gqvSceneManager().replaceSceneWithName("LuckyDrawScene");
    player.wait(2);
}

// A game of cards is under way, some of them turned.
void enterCards(Player& player, int turned) {
    Value lord = player.server().lastLord();
    lord.set("cards", Value::record());
    Call call = player.server().callOf(lord);
    player.server().passOn(kCards, call);
    enter(player);
    for (int i = 0; i < turned && !player.sees("确定"); ++i) {  // some games are won early
        player.tap("tlp_bg_0");
        player.wait(1.5);
    }
}

const Shot wheel("LuckyDrawCtrl", enter);
const Shot turning("LuckyDrawCtrl_turning", [](Player& player) {
    enter(player);
    player.tap("zp_4");
    player.wait(2.2);
});
const Shot won("LuckyDrawCtrl_won", [](Player& player) {
    enter(player);
    player.tap("zp_4");
    player.wait(5.3);
});
const Shot cards("LuckyDrawPageCtrl", [](Player& player) { enterCards(player, 0); });
const Shot reveal("LuckyDrawPageCtrl_reveal", [](Player& player) {
    enterCards(player, 0);
    player.tap("tlp_bg_0");
    player.wait(0.75);
});
const Shot turned("LuckyDrawPageCtrl_turned", [](Player& player) { enterCards(player, 4); });

}  // namespace
}  // namespace qv
