#include "app/message/Replies.h"

#include "app/guide/qvGuideManager.h"
#include "app/message/qvAlertManager.h"
#include "app/message/qvAwardManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Leaving.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvResourceManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "app/server/AppSocket.h"
#include "app/server/Endpoints.h"
#include "app/server/ReplyTables.h"
#include "base/Entries.h"
#include "base/Log.h"
#include "base/Loop.h"
#include "base/Settings.h"
#include "constant/I18N.h"
#include "constant/errorCode.h"
#include "constant/gameSys.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/pushes.h"
#include "constant/wishSys.h"
#include "engine/Stage.h"
#include "native/Cipher.h"

namespace qv {

namespace {

// The battle stands enciphered in the reply; once it can be read it starts. Who has gone on loses what he does not
// fight, but is not called away to see once more what is decided, nor from a battle for which he has lost this one.
void startBattle(const Value& reply) {
    const auto refuse = [](std::string_view why) { gqvAlertManager().createAlertView1(I18N(why)); };
    if (!reply["fight"].isText()) return refuse("数据错误");
    const std::optional<std::string> text = decryptData(reply["fight"].text(), settings().cipherKey);
    if (text) printLine("raw_str:\n" + (settings().debug ? *text : std::to_string(text->size()) + " bytes"));
    const std::optional<Value> fight = text ? Value::parse(*text) : std::nullopt;
    if (!fight || !(fight->isRecord() || fight->isList())) return refuse("数据解析错误");

    const bool isDecided = (*fight)["stage_type"].is(gameSys::kFIGHT_MAP) || gqvResourceManager().isFighting();
    if (isDecided && hasGoneOn()) return;
    Value record = *fight;
    if (given(reply["data"]["fight_tips"])) record.set("fight_tips", reply["data"]["fight_tips"]);
    tables::beginBattle(record, reply["script"]);
    gqvResourceManager().loadFightRes(FIGHT_DATA);
}

void sayLoggedInElsewhere() {
    constexpr float kAboveAll = gameSys::kUI_ZORDER_LOADING_88888 + 10;  // a payment under way, too
    Node* dialog = gqvAlertManager().createAlertView0(
        {.content = I18N("您已掉线！（账号在其他地方登陆）"),
         .buttons = {{I18N("确定")}},
         .hasCloseBtn = false,
         .lasting = true,
         .pressed = [](int) { logoutGame(); }});
    if (dialog) dialog->setZ(kAboveAll);
}

// Whether the order to `url` waits for his yes, which sends it once more.
bool asksFirst(const Value& reply, std::string_view url) {
    const bool isRefused = !reply["ok"].is(errorCode::KSuccess);
    for (const Value& button : reply["msg"]["button"].rows()) {
        const bool isSame = button["action"].is(1) && url.ends_with(endpointPath(button["url"].text()));
        if ((isRefused && isSame) || button["parm"][wishSys::kSure].present()) return true;
    }
    return false;
}

void exeMsg(const Value& reply, const Reply& ok = {}, const Reply& fail = {}, bool isShown = true) {
    if (isShown) gqvAlertManager().createAlert(reply["msg"], ok, fail);
    Value messages = Value::list();
    for (const char* field : {"msgs", "msgs_task"})
        for (const Value& row : entriesOf(reply[field])) messages.push(row);
    gqvAlertManager().createAlertMsgs(messages, ok, fail);
}

}  // namespace

Replies::Replies() {
    const auto merge = [](const Value& reply) {
        gqvHttpRequestManager().takePush(reply);
        exeMsg(reply);
    };
    for (const int push : {serverApi::PK_ClientWorldNotify, serverApi::socket_userData_back})
        AppSocket::get().registerEvent(push, scope_.number(), merge);
    // The question goes with its scene, what waits for it does not.
    scope_.every(1, [this] {
        if (gqvHttpRequestManager().hasUnsent()) askToResend();
    });
}

unsigned Replies::sceneScope() const {
    QVScene* scene = gqvSceneManager().getCurScene();
    return scene ? scene->scope().number() : 0;
}

unsigned Replies::topScope() const {
    BaseCtrl* top = gqvLayerManager().topLayer();
    return top ? top->scope().number() : 0;
}

void Replies::waiting(bool on) {
    Stage::get().setWaiting(on);
    on ? gqvSceneManager().startLoading() : gqvSceneManager().stopLoading();
}

void Replies::sayFailed(std::string_view why) { gqvAlertManager().createAlertView1(I18N(why)); }

void Replies::askToResend() {
    if (question_) return;
    const bool guided = qvGuideManager::hasForceGuide(true);
    const auto pressed = [this](int tag) {
        question_ = {};
        gqvHttpRequestManager().resend(tag == 1);
    };
    Dialog dialog{
        .content = I18N(guided ? "网络连接错误，请重新尝试" : "网络连接错误，是否重新连接？"),
        .buttons = {{I18N("确定")}},
        .hasCloseBtn = !guided,
        .guideAlert = true,
        .lasting = true,
        .pressed = pressed,
        .closed = [pressed] { pressed(2); },
        .place = "resend"};
    if (!guided) dialog.buttons.push_back({I18N("取消")});
    question_ = gqvAlertManager().createAlertView0(std::move(dialog));
}

// This answer may be lost or overtaken, too, again and again: hence the rest.
void Replies::askForTables(unsigned screen) {
    constexpr double kRest = 3;
    if (BaseCtrl* shows = gqvLayerManager().findByScope(screen)) shows->doubt();
    wanted_ = rests_;
    if (rests_ || !USER_DATA["uid"].present()) return;
    rests_ = true;
    scope_.after(kRest, [this] {
        rests_ = false;
        if (wanted_) askForTables();
    });
    gqvHttpRequestManager().send(
        scope_.number(), serverApi::main_index, {}, [](const Value&) { gqvHttpRequestManager().tablesCameAnew(); }, {},
        {.isOverride = Same::Replace, .isLoading = false, .silent = true});
}

void Replies::exeLogic(const Value& reply, const Reply& ok, const Reply& fail, unsigned screen, std::string_view url) {
    const Value code = reply["ok"];
    const bool hasLeft = topScope() > screen;  // for a newer one
    if (code.is(errorCode::KSuccess)) {
        if (ok) ok(reply);
    } else if (code.is(errorCode::KQuickGame)) {
        quitGame();
    } else if (code.is(errorCode::KForceUpdate) || code.is(errorCode::KAbleUpdate) || code.is(errorCode::KResUpdate)) {
        // The next login page looks for updates. Of this reply only the messages reach it.
        return logoutGame([reply] { exeMsg(reply); });
    } else if (code.is(errorCode::KLoginOthers)) {
        sayLoggedInElsewhere();
    } else if (fail) {
        fail(reply);
    }

    showAward(reply["award"]);  // in the scene to which the answer has led
    if (given(reply["fight"])) return startBattle(reply);
    if (given(reply["c_action"]) && !hasGoneOn()) executeAction(reply["c_action"], {.data = reply["data"]});
    // A question about what he has left would be answered for what he sees now.
    exeMsg(reply, ok, fail, !(hasLeft && asksFirst(reply, url)));
}

}  // namespace qv
