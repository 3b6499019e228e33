#include "app/manager/ServerAction.h"

#include "app/constant/eventSys.h"
#include "app/constant/gameSys.h"
#include "app/manager/Screens.h"
#include "app/manager/qvSceneManager.h"
#include "base/Loop.h"
#include "native/OpenAddress.h"

namespace qv {

namespace {

void jump(const Value& code, const Value& parm, const Value& data) {
    const auto stages = [&](int type) {
        gqvSceneManager().replaceSceneWithName("StageScene", Value::record({{"stage_type", type}, {"jumpParm", parm}}));
    };
    if (!code.isNumber()) return;
    switch (code.whole()) {
        case gameSys::kJump_Action_1:
            pushScreen("ShopCtrl");
            break;
        case gameSys::kJump_Action_10:
            pushScreen("PayCtrl");
            break;
        case gameSys::kJump_Action_19:
            pushScreen("UserCenterCtrl");
            break;
        case gameSys::kJump_Action_20:
            gqvSceneManager().replaceSceneWithName("HomeScene");
            break;
        case gameSys::kJump_Action_40:
            stages(gameSys::STAGE_TYPE_NORMAL);
            break;
        case gameSys::kJump_Action_41:
            stages(gameSys::STAGE_TYPE_COPY);
            break;
        case gameSys::kJump_Action_71:
            Loop::get().events.dispatch(eventSys::QUALITY_EVENT, data);
            break;
        default:
            break;
    }
}

}  // namespace

void executeAction(const Value& action, ActionOptions options) {
    const auto close = [leave = options.close] {
        if (leave) leave();
    };
    const Value kind = action["action"], url = action["url"];
    const Value parm = action["parm"].present() ? action["parm"] : Value::record();
    if (kind.is(1) && url.present()) {
        const auto answered = [close](Reply then) {
            return [close, then = std::move(then)](const Value& reply) {
                close();
                if (then) then(reply);
            };
        };
        gqvHttpRequestManager().send(0, url.text(), parm, answered(options.ok), answered(options.fail));
    } else if (kind.is(3) && url.present()) {
        openURL(url.text());
    } else {
        close();
        if (kind.is(2)) jump(url, parm, options.data);
    }
}

}  // namespace qv
