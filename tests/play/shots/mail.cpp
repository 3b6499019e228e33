// Letters and reports, one of every kind.
#include "app/navigation/Screens.h"
#include "play/Shots.h"
#include "practice/server/control/Control.h"

namespace qv {
namespace {

void openMail(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "mail"); });
    player.tap("home_btn_12");
    player.wait(1);
}

Shot letter(const char* name, const char* tab, const char* title, float scrolled = 0) {
    return {name, [=](Player& player) {
                openMail(player);
                player.tap(tab);
                player.wait(0.5);
                player.tap(title);
                player.wait(0.5);
                for (float left = scrolled; left > 0; left -= 300) player.drag({700, 250}, {700, 550}, 0.6);
                player.wait(1);
            }};
}

const Shot inbox{"EmailCtrl", openMail};
const Shot many{"EmailCtrl_many", [](Player& player) {
                    player.server().happen(
                        player.server().lastLord(), [](Call& call) { return obey(call, "mail 12"); });
                    player.tap("home_btn_12");
                    player.wait(1);
                }};
const Shot invitation = letter("EmailCtrl_invitation", "系统", "北境守望的邀请");
const Shot boss = letter("EmailCtrl_boss", "系统", "公会Boss讨伐奖励");
const Shot prizes = letter("EmailCtrl_prizes", "系统", "公会Boss讨伐奖励", 300);
const Shot gifts = letter("EmailCtrl_gifts", "系统", "公会Boss讨伐奖励", 900);
const Shot scouts = letter("EmailCtrl_scouts", "报告", "侦察报告：东岸城");
const Shot strength = letter("EmailCtrl_strength", "报告", "侦察报告：东岸城", 600);
const Shot war = letter("EmailCtrl_war", "报告", "战报：东岸城下");
const Shot members = letter("EmailCtrl_members", "报告", "战报：东岸城下", 300);
const Shot end = letter("EmailCtrl_end", "报告", "战报：东岸城下", 1200);

const Shot writing{"SendEmail", [](Player&) {
                       pushScreen("SendEmail", Value{{"type", 2}, {"data", {{"uid", 5}, {"nickname", "沈听雪"}}}});
                   }};
const Shot shared{"ShareBrower", [](Player& player) {
                      openMail(player);
                      player.tap("报告");
                      player.wait(0.5);
                      player.tap("分 享");
                      player.tap("确 定");
                      player.wait(3);
                      player.tap("btn_close");
                      player.wait(0.5);
                      player.tap("ico_chat_1");
                      player.wait(1);
                      player.tap("战报：东岸城下");
                      player.wait(1);
                  }};

}  // namespace
}  // namespace qv
