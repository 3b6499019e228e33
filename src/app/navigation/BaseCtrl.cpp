#include "app/navigation/BaseCtrl.h"

#include "app/guide/Guide.h"
#include "app/guide/qvGuideManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/server/AppSocket.h"
#include "base/Log.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"

namespace qv {

BaseCtrl::BaseCtrl(std::string name) : TASKID(taskSys::findId(name + "_ID")), ctrlName_(std::move(name)) {
    setSize(Stage::get().view());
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
    entered_ = true;
    if (reportWaits_) {
        warDebug("BaseCtrl onEnter 2 cname:" + ctrlName_);
        exeTaskNext();
    }
    warDebug("BaseCtrl onEnter 3 cname:" + ctrlName_);
}

void BaseCtrl::onExit() { scope().setShown(false); }

void BaseCtrl::exeTaskNext() {
    reportWaits_ = !entered_;
    if (!entered_) return;
    if (auto* guide = Guide::find()) guide->ready(*this);
}

void BaseCtrl::showGuildBackView(std::function<void()> pressed, bool force) {
    if (guildbackBtn)
        gqvGuideManager().createCoverByRect(
            {.button = guildbackBtn, .force = force, .iconType = kFromBelow, .callback = std::move(pressed)});
}

Node* BaseCtrl::getTaskButton(int step, const Value&) {
    const auto button = taskButtons_.find(step);
    return button == taskButtons_.end() ? nullptr : button->second.get();
}

bool BaseCtrl::sendRequest(std::string_view path, Value parm, Reply ok, Reply fail, RequestOptions options) {
    if (scope().ended()) return false;
    const auto succeeded = [this, ok = std::move(ok)](const Value& reply) {
        if (ok) ok(reply);
        if (requestFinisTaskStatus && !scope().ended()) exeTaskNext();
    };
    return gqvHttpRequestManager().send(
        scope().number(), path, parm, scope().wrap(succeeded), wrapped(std::move(fail)), options);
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
