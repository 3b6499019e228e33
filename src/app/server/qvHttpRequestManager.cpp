#include "app/server/qvHttpRequestManager.h"

#include <algorithm>

#include "app/player/PlayerTables.h"
#include "app/server/Endpoints.h"
#include "app/server/ReplyTables.h"
#include "app/server/Signature.h"
#include "base/Form.h"
#include "base/Guard.h"
#include "base/Log.h"
#include "base/Loop.h"
#include "base/TextTools.h"
#include "constant/serverApi/act.h"
#include "constant/versionSys.h"
#include "constant/wishSys.h"
#include "engine/Net.h"
#include "engine/Node.h"
#include "native/Device.h"

namespace qv {

namespace {

constexpr double kLate = 3;  // seconds

bool isQuestion(const RequestOptions& options) {  // is asked anew
    return options.isOverride == Same::Replace || options.isOverride == Same::Join;
}

// A wish stays the same one at another moment, and after the server has asked whether he is sure.
std::string keyOf(const std::string& url, const Value& parm) {
    Value asked = Value::record();
    asked.merge(parm);
    for (const char* field : {wishSys::kMoment, wishSys::kSure}) asked.erase(field);
    return url + "_" + formBody(asked);
}

// The steps of a treasure hunt's request go to the debug log.
void trace(const std::string& url, const char* step, std::string_view text = {}) {
    if (url.ends_with(serverApi::act_duobao)) warDebug("zandor FindBoxCtrl http " + (step + std::string(text)));
}

}  // namespace

qvHttpRequestManager& gqvHttpRequestManager() { return qvHttpRequestManager::get(); }

bool hasGoneOn() {
    const qvHttpRequestManager* requests = qvHttpRequestManager::find();
    return requests && requests->hasGoneOn();
}

Reply takesData(Use use) {
    return [use = std::move(use)](const Value& reply) {
        if (use) use(reply["data"]);
    };
}

Reply takesNothing(std::function<void()> failed) {
    return [failed = std::move(failed)](const Value&) {
        if (failed) failed();
    };
}

bool ask(Node& owner, std::string_view path, const Value& parm, Use use, std::function<void()> failed) {
    return act(owner, path, parm, std::move(use), std::move(failed), {.isOverride = Same::Replace});
}

bool act(
    Node& owner, std::string_view path, const Value& parm, Use use, std::function<void()> failed,
    RequestOptions options) {
    Scope& scope = owner.scope();
    return gqvHttpRequestManager().send(
        scope.number(), path, parm, scope.wrap(takesData(std::move(use))), scope.wrap(takesNothing(std::move(failed))),
        options);
}

void askToShow(Node& owner, std::string_view path, const Value& parm, Use show) {
    const auto answered = [show = std::move(show)](const Value& data) {
        if (show && data.present() && !hasGoneOn()) show(data);
    };
    act(owner, path, parm, answered, {}, {.isOverride = Same::Join});
}

qvHttpRequestManager::~qvHttpRequestManager() {
    if (Net* net = Net::find())
        for (const Open& request : open_) net->abort(request.posted);
}

bool qvHttpRequestManager::isPath(std::string_view path) {
    return !path.empty() && std::ranges::none_of(path, [](unsigned char byte) { return byte <= ' ' || byte == 127; });
}

bool qvHttpRequestManager::send(
    unsigned owner, std::string_view path, const Value& parm, Reply ok, Reply fail, RequestOptions options) {
    if (!isPath(path)) return false;
    const std::string host = host_.find("http") == std::string::npos ? "http://" + host_ : host_;
    return sendCustom(owner, host + endpointPath(path), parm, std::move(ok), std::move(fail), options);
}

bool qvHttpRequestManager::sendCustom(
    unsigned owner, std::string url, const Value& parm, Reply ok, Reply fail, RequestOptions options) {
    Value kept = Value::record();  // as it is now: the caller may go on writing into his record
    kept.merge(parm);
    const unsigned wish = isLate_ ? 0 : std::max(owner, wish_);  // what a late answer asks is late, too
    if (!isLate_ && !options.silent) begun_ = wish_;
    if (options.oneAtATime && isOrdering(owner)) {
        for (Open& open : open_)
            if (open.orders == owner) open.wish = std::max(open.wish, wish);
        return false;
    }
    const unsigned screen = std::max(owner, ReplyHandler::get().topScope());
    const unsigned orders = options.oneAtATime ? owner : 0;
    if (owner == 0) owner = ReplyHandler::get().sceneScope();
    return exeRequest(
        {owner, std::move(url), kept, std::move(ok), std::move(fail), options, screen, wish, orders, isAnew_},
        options.isOverride);
}

bool qvHttpRequestManager::exeRequest(Request request, Same same) {
    const unsigned owner = request.owner;
    const std::string key = keyOf(request.url, request.parm);
    const auto isSame = [&](const Open& open) { return owner != 0 && open.owner == owner && open.key == key; };
    for (Open& open : open_) {
        if (!isSame(open)) continue;
        open.wish = request.wish = std::max(open.wish, request.wish);  // pressed again it is a new wish
        if (same == Same::Keep) return false;
        if (same == Same::Join) return open.ok = std::move(request.ok), open.fail = std::move(request.fail), true;
        if (same == Same::Replace) open.owner = 0, open.isLoading = false, open.isReplaced = true;
    }

    const auto isTwin = [&](const Request& one) {
        return one.screen == request.screen && keyOf(one.url, one.parm) == key;
    };
    // He is being asked whether that one goes again; his finger may have been down when the question came.
    if (same == Same::Keep && std::ranges::any_of(unsent_, isTwin)) return false;
    const auto before = std::ranges::find_if(givenUp_, isTwin);
    if (before != givenUp_.end()) {
        request.firstTry = before->firstTry;
        if (const Value first = before->parm[wishSys::kMoment]; first.present())
            request.parm.set(wishSys::kMoment, first);  // but his yes was for that press alone
        givenUp_.erase(before);
    }

    const int id = ++lastId_;
    const double now = Loop::get().clock.steady();
    const bool isLoading = owner != 0 && request.options.isLoading;
    open_.push_back({id, owner, key, isLoading, request.wish, request.orders, request.ok, request.fail});
    updateLoadingIconStatus();
    std::string body = bodyOf(request);
    const auto came = [this, id, request, sent = now](const HttpReply& reply) {
        // What was begun some time ago does not take its whole time from now on.
        const bool isLate = reply.status == 200 && Loop::get().clock.steady() - sent > kLate;
        if (isLate && !isQuestion(request.options)) ReplyHandler::get().askForTables();
        answered(id, request, reply);
    };
    const int posted = Net::get().post(request.url, std::move(body), came);
    for (Open& open : open_)
        if (open.id == id) open.posted = posted;
    return true;
}

std::string qvHttpRequestManager::bodyOf(Request& request) const {
    std::string body = formBody(request.parm);
    if (request.options.noCommonParm) return body;
    const std::string path = replaceAll(replaceAll(request.url, "http://" + host_, ""), "https://" + host_, "");
    const std::string signature = qvfunction::getAKWithPuid(path, loginToken);
    Value common = Value{
        {"token", loginToken},
        {"_pfid", platformId},
        {"_chid", channelId},
        {"_sid", SELECT_SERVER_DATA["id"].text()},
        {"_verb", std::string(versionSys::ClientVersion)},
        {"_verr", std::string(versionSys::ResVersion)},
        {"_verp", std::string(device::packageVersion)},
        {"_ak", signature}};
    request.isRepeated = !request.firstTry.empty();
    if (request.isRepeated)
        common.set(wishSys::kAgain, request.firstTry);
    else
        request.firstTry = signature;
    return body + (body.empty() ? "" : "&") + formBody(common);
}

void qvHttpRequestManager::answered(int id, const Request& asked, const HttpReply& reply) {
    Request request = asked;  // a callback may log out and end this manager with all it holds
    const auto open = std::ranges::find(open_, id, &Open::id);
    request.wish = open->wish;
    request.ok = open->ok, request.fail = open->fail;
    const bool isReplaced = open->isReplaced;
    open_.erase(open);
    updateLoadingIconStatus();
    if (isReplaced) {
        const std::optional<Value> told = reply.body ? Value::parse(*reply.body) : std::nullopt;
        return told ? merge(id, *told) : ReplyHandler::get().askForTables();
    }
    trace(request.url, "1 response:", reply.body ? std::string_view(*reply.body) : "");
    if (reply.status == 200 && reply.body && !reply.body->empty())
        read(id, request, *reply.body);
    else
        lost(request, reply.status);
}

void qvHttpRequestManager::read(int id, const Request& request, const std::string& text) {
    trace(request.url, "2");
    std::string error;
    const std::optional<Value> reply = Value::parse(text, &error);
    if (!reply && error.starts_with(Value::kTextAfterValue)) {
        trace(request.url, "2-2");
        return failed(request, "服务器出错啦！请稍后再试::\nerr=" + error, "服务器出错啦！请稍后再试");
    }
    if (!reply || !(reply->isRecord() || reply->isList())) {
        trace(request.url, "2-1");
        return failed(request, "数据错误::\nobj=" + (reply ? reply->text() : ""), "数据错误");
    }
    trace(request.url, "2-3");
    merge(id, *reply);
    if (request.isRepeated) ReplyHandler::get().askForTables();  // its first answer may have told more
    trace(request.url, "2-4");
    const bool leadsAway = given((*reply)["c_action"]);  // what he has only touched since does not keep him
    isLate_ = request.wish < (leadsAway ? begun_ : wish_);
    guarded("a reply", [&] {
        ReplyHandler::get().exeLogic(*reply, request.ok, request.fail, request.screen, request.url);
    });
    if (qvHttpRequestManager* alive = find()) alive->isLate_ = false;
    trace(request.url, "2-5");
}

// Answers overtake each other, and pushes overtake answers: then an old one puts back what a newer one has told.
void qvHttpRequestManager::merge(int id, const Value& reply) {
    const bool tells = tellsTables(reply), isOld = tells && id < newest_;
    if (tells) newest_ = std::max(newest_, id);
    updateGlobalData(reply);
    if (isOld) ReplyHandler::get().askForTables();
}

void qvHttpRequestManager::takePush(const Value& news) { merge(++lastId_, news); }

void qvHttpRequestManager::tablesCameAnew() {
    isAnew_ = true;
    Loop::get().events.dispatch(kTablesCameAnew);
    isAnew_ = false;
}

void qvHttpRequestManager::lost(const Request& request, int status) {
    trace(request.url, "3");
    if (request.options.silent) {  // those are tried again and again
        giveUp(request);
    } else {
        warDebug_errorlog("网络连接错误，是否重新连接?::\nrequestStatus=" + std::to_string(status));
        unsent_.push_back(request);
        ReplyHandler::get().askToResend();
    }
    trace(request.url, "4");
}

void qvHttpRequestManager::failed(const Request& request, const std::string& logLine, std::string_view shown) {
    warDebug_errorlog(logLine);
    if (!request.options.silent) ReplyHandler::get().sayFailed(shown);
    giveUp(request);
}

void qvHttpRequestManager::giveUp(const Request& request) {
    if (!isQuestion(request.options) && !request.firstTry.empty()) givenUp_.push_back(request);
    if (request.fail) request.fail({});
    // Pages ask once more when the tables have come. If that fails, too, he would be told of it again and again.
    if (!request.isAnew) ReplyHandler::get().askForTables(shownBy(request));
}

// What nobody waits for is no order of the player, and a battle that has begun starts with his next press.
unsigned qvHttpRequestManager::shownBy(const Request& request) {
    const bool isBattle = request.orders != 0 && request.orders == ReplyHandler::get().sceneScope();
    const bool isOrder = request.ok && !request.options.silent && !isQuestion(request.options);
    return isOrder && !isBattle ? request.screen : 0;
}

void qvHttpRequestManager::resend(bool again) {
    for (const Request& request : std::exchange(unsent_, {}))
        if (again)
            exeRequest(request, Same::Beside);  // each of them has somebody who waits for its answer
        else
            giveUp(request);
}

void qvHttpRequestManager::forget(unsigned owner) {
    if (owner == 0) return;
    for (Open& open : open_)
        if (open.owner == owner) open.owner = 0, open.isLoading = false;
    settle(owner);
    updateLoadingIconStatus();
}

void qvHttpRequestManager::settle(unsigned screen) {
    std::erase_if(givenUp_, [screen](const Request& request) { return request.screen == screen; });
}

int qvHttpRequestManager::numberOfUrlWithLoading() const {
    return static_cast<int>(std::ranges::count_if(open_, [](const Open& open) { return open.isLoading; }));
}

bool qvHttpRequestManager::isAsking(unsigned owner) const {
    return std::ranges::any_of(open_, [owner](const Open& open) { return open.owner == owner; });
}

bool qvHttpRequestManager::isOrdering(unsigned owner) const {
    const auto orders = [owner](const auto& request) { return owner != 0 && request.orders == owner; };
    return std::ranges::any_of(open_, orders) || std::ranges::any_of(unsent_, orders);
}

void qvHttpRequestManager::touched(unsigned number) { wish_ = std::max(wish_, number); }

void qvHttpRequestManager::wished(unsigned number) {
    touched(number);
    begun_ = wish_;
}

void qvHttpRequestManager::updateLoadingIconStatus() const {
    ReplyHandler::get().waiting(numberOfUrlWithLoading() > 0);
}

}  // namespace qv
