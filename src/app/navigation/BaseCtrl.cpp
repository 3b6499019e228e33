#include "app/navigation/BaseCtrl.h"

#include <utility>

#include "app/guide/qvGuideManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/server/AppSocket.h"
#include "base/Log.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"

namespace qv {

BaseCtrl::BaseCtrl(std::string name) : TASKID(taskSys::findId(name + "_ID")), ctrlName_(std::move(name)) {
    setSize(Stage::get().view());
    scope().on(kTablesCameAnew, [this](const Value&) { settleDoubt(); });
}

void BaseCtrl::settleDoubt() {
    if (!isUnsure_ || !isOnTop(*this)) return;
    isUnsure_ = false;
    asksAnew_ = true;
    askAnew();
    asksAnew_ = false;
}

void BaseCtrl::settleSoon() {
    constexpr double kReads = 3;  // until then whoever presses again still means the same
    scope().after(kReads, [this] {
        if (!isUnsure_) gqvHttpRequestManager().settle(scope().number());
    });
}

void BaseCtrl::closeSelf() { gqvLayerManager().close(*this); }

void BaseCtrl::freeMemory() {
    freed_ = true;
    if (auto* requests = qvHttpRequestManager::find()) requests->forget(scope().number());
    if (auto* socket = AppSocket::find()) socket->unRegisterAllEvent(scope().number());
    scope().end();
}

void BaseCtrl::onRemoved() {
    if (!freed_) freeMemory();  // a screen that was only a part of another one
}

void BaseCtrl::onEnter() {
    warDebug("BaseCtrl onEnter 1 cname:" + ctrlName_);
    scope().setShown(true);
    warDebug("BaseCtrl onEnter 3 cname:" + ctrlName_);
}

void BaseCtrl::onExit() { scope().setShown(false); }

void BaseCtrl::meant() {
    if (auto* requests = qvHttpRequestManager::find()) requests->touched(Scope().number());
}

void BaseCtrl::showGuildBackView(std::function<void()> pressed) {
    if (guildbackBtn)
        gqvGuideManager().createCoverByRect(
            {.button = guildbackBtn, .iconType = kFromBelow, .callback = std::move(pressed)});
}

Node* BaseCtrl::getTaskButton(int step, const Value&) {
    const auto button = taskButtons_.find(step);
    return button == taskButtons_.end() ? nullptr : button->second.get();
}

bool BaseCtrl::ask(std::string_view path, Value parm, Use use, std::function<void()> failed, RequestOptions options) {
    options.isOverride = Same::Replace;
    const auto answered = [this, use = std::move(use), knows = asksAnew_](const Value& data) {
        if (knows) settleSoon();
        if (use) use(data);
    };
    return act(path, std::move(parm), answered, std::move(failed), options);
}

bool BaseCtrl::act(std::string_view path, Value parm, Use use, std::function<void()> failed, RequestOptions options) {
    return sendRequest(path, std::move(parm), takesData(std::move(use)), takesNothing(std::move(failed)), options);
}

bool BaseCtrl::sendRequest(std::string_view path, Value parm, Reply ok, Reply fail, RequestOptions options) {
    if (scope().ended()) return false;
    return gqvHttpRequestManager().send(
        scope().number(), path, parm, wrapped(std::move(ok)), wrapped(std::move(fail)), options);
}

bool BaseCtrl::sendForGood(std::string_view path, const Value& parm, Reply ok, Reply fail, RequestOptions options) {
    const unsigned owner = options.oneAtATime ? scope().number() : 0;
    return gqvHttpRequestManager().send(owner, path, parm, std::move(ok), wrapped(std::move(fail)), options);
}

bool BaseCtrl::sendCustomRequest(std::string url, Value parm, Reply ok, Reply fail, RequestOptions options) {
    if (scope().ended()) return false;
    return gqvHttpRequestManager().sendCustom(
        scope().number(), std::move(url), parm, wrapped(std::move(ok)), wrapped(std::move(fail)), options);
}

Reply BaseCtrl::wrapped(Reply reply) { return reply ? Reply(scope().wrap(std::move(reply))) : Reply(); }

void BaseCtrl::onPush(int type, std::function<void(const Value&)> handler) {
    if (!scope().ended()) AppSocket::get().registerEvent(type, scope().number(), scope().wrap(std::move(handler)));
}

}  // namespace qv
