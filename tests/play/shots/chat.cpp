// The chat over city, pages and battles.
#include "app/controller/chat/HornView.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/others.h"
#include "kit/Place.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

void say(Player& player, const char* text, int colour = 1) {
    const Value lord = player.server().world().lordNamed("沈听雪");
    Call call = player.server().callOf(
        lord.present() ? lord : player.server().createLord("friend", "沈听雪", 1, 103),
        Value{{"msg", text}, {"color", colour}});
    player.server().passOn(serverApi::roomworldchat, call);
}

void openChat(Player& player) {
    player.tap("ico_chat_1");
    player.wait(1);
}

const Shot bar("ChatPaoPao", [](Player& player) {
    player.wait(1);
    for (const char* text : {"今晚 500:500 集合 #3", "带够粮食，[img]说他请客", "前排顶住！#1"}) {
        say(player, text, 5);
        player.wait(0.8);
    }
    player.wait(2);
});
const Shot page("ChatBgView", [](Player& player) {
    openChat(player);
    say(player, "[do={}]点我[/do] 这只是字，120:45 见 #12");
    player.wait(0.5);
    player.fillIn("最多输入30个字", "看见会说话的羊，请告诉它：栅栏修好了，不必绕去东岸 #3");
    player.tap("确定");
    player.tap("发送");
    player.wait(0.5);
    player.fillIn("最多输入30个字", "明天见");
    player.tap("确定");
    player.tap("btn_emoji");
    player.tap("emoji_7");
});
const Shot emoji("EmojiView", [](Player& player) {
    openChat(player);
    player.tap("btn_emoji");
});
const Shot colours("ChatColorView", [](Player& player) {
    openChat(player);
    player.tap("btn_tc_text_1");
});
const Shot switches("ChatSettingView", [](Player& player) {
    openChat(player);
    player.tap("btn_tc_text_2");
    player.tap("屏蔽世界弹幕");
});

const Shot stage("ChatViewGK", [](Player& player) {
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight grand"}});
    player.waitFor("vs_1");
    player.wait(2);
    player.tap("home_bbtn_2");
    player.wait(0.5);
});
const Shot horn("HornView", [](Player& player) {
    place<HornView>(*gqvLayerManager().topLayer(), {Stage::get().view().w / 2, 470}, kByMiddle, Size{700, 40})
        ->setZ(1000);
    player.wait(2);
});

}  // namespace
}  // namespace qv
