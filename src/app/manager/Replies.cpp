#include "app/manager/Replies.h"

#include "app/Client.h"
#include "app/constant/I18N.h"
#include "app/constant/errorCode.h"
#include "app/manager/Screens.h"
#include "app/manager/ServerAction.h"
#include "app/manager/qvAlertManager.h"
#include "app/manager/qvAwardManager.h"
#include "app/manager/qvResourceManager.h"
#include "app/mitlib/init.h"
#include "base/Log.h"
#include "base/Settings.h"
#include "native/Cipher.h"

namespace qv {

namespace {

// The battle stands enciphered in the reply; once it can be read it starts.
void startBattle(const Value& reply) {
    const auto refuse = [](std::string_view why) { gqvAlertManager().createAlertView1(I18N(why)); };
    if (!reply["fight"].isText()) return refuse("数据错误");
    const std::optional<std::string> text = decryptData(reply["fight"].text(), settings().cipherKey);
    if (text) printLine("raw_str:\n" + (settings().debug ? *text : std::to_string(text->size()) + " bytes"));
    const std::optional<Value> fight = text ? Value::parse(*text) : std::nullopt;
    if (!fight || !(fight->isRecord() || fight->isList())) return refuse("数据解析错误");

    FIGHT_DATA = *fight;
    if (given(reply["data"]["fight_tips"])) FIGHT_DATA.set("fight_tips", reply["data"]["fight_tips"]);
    SCRIPT_DATA = reply["script"].present() ? reply["script"] : Value::record();
    gqvResourceManager().loadFightRes(FIGHT_DATA);
}

void sayLoggedInElsewhere() {
    gqvAlertManager().createAlertView0({.content = I18N("您已掉线！（账号在其他地方登陆）"),
                                        .buttons = {{I18N("确定")}},
                                        .hasCloseBtn = false,
                                        .pressed = [](int) { logoutGame(); }});
}

}  // namespace

void exeLogic(const Value& reply, const Reply& ok, const Reply& fail) {
    showAward(reply["award"]);

    const Value code = reply["ok"];
    if (code.is(errorCode::KSuccess)) {
        if (ok) ok(reply);
    } else if (code.is(errorCode::KQuickGame)) {
        Client::get().quit();
    } else if (code.is(errorCode::KForceUpdate) || code.is(errorCode::KAbleUpdate) || code.is(errorCode::KResUpdate)) {
        // The next login page looks for updates. Of this reply only the messages reach it.
        return logoutGame([reply] { exeMsg(reply); });
    } else if (code.is(errorCode::KLoginOthers)) {
        sayLoggedInElsewhere();
    } else if (fail) {
        fail(reply);
    }

    if (given(reply["fight"])) return startBattle(reply);
    if (given(reply["c_action"])) executeAction(reply["c_action"], {.data = reply["data"]});
    exeMsg(reply, ok, fail);
}

void exeMsg(const Value& reply, const Reply& ok, const Reply& fail) {
    if (!reply.present()) return;
    gqvAlertManager().createAlert(reply["msg"], ok, fail);
    Value messages = Value::list();
    for (const char* field : {"msgs", "msgs_task"})
        for (const Value& row : reply[field].rows()) messages.push(row);
    gqvAlertManager().createAlertMsgs(messages, ok, fail);
}

}  // namespace qv
