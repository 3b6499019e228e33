// The guild's page with all that opens from it, and the ways into a guild.
#include "constant/serverApi/guild.h"

#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

// A member of the first guild, or its leader, opens its page and taps his way on.
Journey inGuild(std::vector<std::string> taps = {}, int rank = 1) {
    return [=](Player& player) {
        gqvHttpRequestManager().send(0, serverApi::guild_join_guild, Value{{"gid", 1}});
        player.wait(2);
        Value lord = player.server().lastLord();
        player.server().world().guilds()["1"]["members"].set(lord["userdata"]["uid"].text(), rank);
        gqvSceneManager().replaceSceneWithName("UnionScene");
        player.wait(2);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(1);
        }
        player.wait(0.5);
    };
}

Journey without(std::vector<std::string> taps = {}) {
    return [=](Player& player) {
        pushScreen("UnionList");
        player.wait(1);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(1);
        }
    };
}

const Shot page("UnionCtrl", inGuild());
const Shot guardian("UnionCtrl_guardian", inGuild({"mg_c1"}));
const Shot reasons("UnionList", without());
const Shot find("UnionCreate", without({"立即加入公会"}));
const Shot found("UnionCreate_found", without({"创建我的公会"}));
const Shot emblem("UnionPop_emblem", without({"创建我的公会", "btn_sx_1"}));
const Shot detail("UnionPop_guild", without({"立即加入公会", "北境守望"}));
const Shot information("UnionInfo", inGuild({"公会信息"}, 5));
const Shot longWords("UnionInfo_long", [](Player& player) {
    std::string words;
    for (int i = 0; i < 10; ++i) words += "雪比人先到，墙比雪先到，我们守在这里。";
    inGuild({}, 5)(player);
    player.server().world().guilds()["1"].merge({{"notice", words}, {"name", "一二三四五六七八九十一二三四五六"}});
    player.tap("公会信息");
    player.wait(1);
});
const Shot members("UnionMember", inGuild({"成员"}, 4));
const Shot membersOpen("UnionMember_open", inGuild({"成员", "副会长"}, 4));
const Shot card("UnionPop_member", inGuild({"成员", "长老", "今天来过"}, 5));
const Shot expelling("UnionPop_member_out", inGuild({"成员", "长老", "今天来过", "踢出"}, 5));
const Shot applicants("UnionMemberAudit", inGuild({"入会审核"}, 4));
const Shot invitations("UnionJoin", inGuild({"邀请"}));
const Shot science("UnionScience", inGuild({"home_button_15"}, 4));
const Shot scienceOthers("UnionScience_others", inGuild({"home_button_15", "其他"}, 4));
const Shot donors("UnionDonateList", inGuild({"home_button_15", "捐献排行"}));
const Shot donorsEver("UnionDonateList_ever", inGuild({"home_button_15", "捐献排行", "历史"}));
const Shot mall("UnionMall", inGuild({"home_button_16"}));
const Shot exchange("UnionMall_exchange", inGuild({"home_button_16", "兑换"}));
const Shot trades("UnionPop_trades", inGuild({"home_button_16", "购买记录"}));
const Shot box("UnionBoxCtrl", inGuild({"宝箱Lv"}));
const Shot hurried("UnionBoxSpeedCtrl", inGuild({"宝箱Lv", "加速"}));
const Shot boss("UnionBossPopCtrl", inGuild({"home_button_13"}));
const Shot bossReady("UnionBossPopCtrl_ready", [](Player& player) {
    inGuild()(player);
    player.server().world().guilds()["1"].set("offered", 100);
    player.tap("home_button_13");
    player.wait(1);
});
const Shot bosses("UnionBossCtrl", [](Player& player) {
    inGuild({}, 5)(player);
    player.server().world().guilds()["1"].set("offered", 100);
    player.tap("home_button_13");
    player.wait(1);
    player.tap("前往召唤");
    player.wait(1);
});
const Shot bossesHard("UnionBossCtrl_hard", [](Player& player) {
    inGuild({}, 5)(player);
    player.server().world().guilds()["1"].set("offered", 100);
    for (const char* tap : {"home_button_13", "前往召唤", "地狱"}) {
        player.tap(tap);
        player.wait(1);
    }
});
const Shot wars("UnionWar", inGuild({"home_button_14"}));
const Shot rally("UnionWarDetail", inGuild({"home_button_14", "btn_nextpage"}));
const Shot settings("UnionSet", inGuild({"设置"}, 5));
const Shot rename("UnionSet_name", inGuild({"设置", "更改公会名称"}, 5));
const Shot titles("UnionSet_titles", inGuild({"设置", "更改等阶称号"}, 5));
const Shot member("UnionSet_member", inGuild({"设置"}));
const Shot disband("UnionSet_disband", inGuild({"设置", "解散公会"}, 5));
const Shot rights("UnionLevelChmodList", inGuild({"设置", "查看权限"}));

}  // namespace
}  // namespace qv
