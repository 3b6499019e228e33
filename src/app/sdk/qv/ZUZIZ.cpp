#include "app/sdk/qv/ZUZIZ.h"

#include "app/sdk/SDKManager.h"
#include "app/sdk/qv/AccountView.h"
#include "app/sdk/qv/PayPicker.h"
#include "base/Form.h"
#include "base/Log.h"
#include "base/Loop.h"
#include "base/Settings.h"
#include "constant/I18N.h"
#include "engine/Net.h"
#include "native/Digest.h"
#include "native/NativeBridge.h"

namespace qv {
namespace {

constexpr const char* kAppId = "88818";
constexpr double kSaveAgain = 30;  // seconds
constexpr std::string_view kNameCharacters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz.0123456789@";

Value signedParm(Value parm) {
    const std::string time = std::to_string(getSecondTime());
    parm.set("time", time);
    parm.set("state", getMd5Value(kAppId + settings().appSecurity + time).substr(7, 8));
    return parm;
}

}  // namespace

void ZUZIZ::login(Node& screen, std::function<void(const Value&)> done) {
    if (AccountView* old = view_.get()) old->remove();
    loginCallback_ = std::move(done);
    if (const Value last = accounts_.last(); last.present()) userInfo_ = last;
    isBusy_ = false;
    AccountView* view = screen.add<AccountView>(*this);
    view_ = view;
    view->createLoginView();
}

void ZUZIZ::say(const std::string& text) {
    if (AccountView* view = view_.get()) view->createMessageView({.text = text, .ok = I18N("确定")});
}

bool ZUZIZ::checkUserName(const std::string& name) {
    if (name.size() >= 3 && name.size() <= 20 && name.find_first_not_of(kNameCharacters) == std::string::npos)
        return true;
    say(I18N("合法用户名为字母,数字,下划线,@.长度为3-20"));
    return false;
}

void ZUZIZ::exeLogin(const std::string& username, const std::string& password) {
    if (!checkUserName(username)) return;
    ask("login", signedParm(Value{{"username", username}, {"password", password}}),
        [=, this](const Value& reply) { returnUserInfo(reply, username, password); });
}

void ZUZIZ::exeRegister(const std::string& username, const std::string& password, bool wasProposed) {
    if (!checkUserName(username)) return;
    ask("reg", signedParm(Value{{"username", username}, {"password", password}}), [=, this](const Value& reply) {
        if (wasProposed) accounts_.clearQuickRegData();
        returnUserInfo(reply, username, password);
    });
}

void ZUZIZ::quickRegisterCallback(std::function<void(const Accounts::Proposal&)> done) {
    ask("reg/quick", signedParm(Value{{"username", accounts_.readQuickRegData().username}}),
        [this, done = std::move(done)](const Value& reply) {
            const Value data = reply["data"];
            if (!data.present()) return say(I18N("数据错误"));
            const Accounts::Proposal proposed{data["username"].text(), data["password"].text()};
            accounts_.saveQuickRegData(proposed);
            done(proposed);
        });
}

void ZUZIZ::exeUpdatePwd(const std::string& username, const std::string& oldPassword, const std::string& newPassword) {
    if (!checkUserName(username)) return;
    ask("login/modify_pass", Value{{"username", username}, {"old_pass", oldPassword}, {"new_pass", newPassword}},
        [=, this](const Value& reply) {
            if (reply["code"].is(0)) accounts_.changePassword(username, newPassword);
            say(reply["data"]["msg"].text());
        });
}

void ZUZIZ::returnUserInfo(const Value& reply, const std::string& username, const std::string& password) {
    Value account = reply["data"];
    if (account.present()) {
        if (!account["username"].present()) account.set("username", username);
        if (!account["password"].present()) account.set("password", password);
        if (account["username"].sameText(userInfo_["username"]))
            userInfo_.merge(account);
        else
            userInfo_ = account;
        if (!isRememberPassword_) userInfo_.erase("password");
        account = userInfo_;
    }
    const auto finish = [this, account](bool) {
        if (AccountView* view = view_.get()) view->remove();
        if (const auto done = loginCallback_) done(account);
    };
    if (!account.present() || accounts_.remember(account)) return finish(true);
    scope_.after(kSaveAgain, [this] { keepAccount(); });
    AccountView* view = view_.get();
    if (!view || !account["password"].present()) return finish(true);
    // A proposed password stands nowhere else.
    view->createMessageView(
        {.text = I18N(
             "磁盘已满，无法记住密码。请记下账号%s和密码%s", account["username"].text(), account["password"].text()),
         .ok = I18N("确定"),
         .chosen = finish});
}

void ZUZIZ::keepAccount() {
    if (!accounts_.remember(userInfo_)) scope_.after(kSaveAgain, [this] { keepAccount(); });
}

void ZUZIZ::ask(const std::string& path, const Value& parm, Answered ok) {
    if (!isBusy_) sendRequest(path, parm, std::move(ok), [] {});
}

void ZUZIZ::sendRequest(const std::string& path, const Value& parm, Answered ok, const std::function<void()>& fail) {
    Value fields = parm.copy();
    fields.set("client_id", kAppId);
    fields.set("chid", channel_);
    post(path, formBody(fields), scope_.wrap(std::move(ok)), fail);
}

void ZUZIZ::post(
    const std::string& path, const std::string& body, const Answered& ok, const std::function<void()>& fail) {
    isBusy_ = true;
    if (AccountView* view = view_.get()) view->startLoading();
    const auto answered = [=, this](const HttpReply& answer) {
        isBusy_ = false;
        AccountView* view = view_.get();
        if (view) view->stopLoading();
        if (!answer.body) {
            warDebug("account platform, " + path + ": no answer");
            if (!view) return fail();
            const auto chosen = [=, this](bool again) { again ? post(path, body, ok, fail) : fail(); };
            return view->createMessageView(
                {.text = I18N("网络连接错误，是否重新连接?"),
                 .ok = I18N("确定"),
                 .cancel = I18N("取消"),
                 .chosen = scope_.wrap(chosen)});
        }
        const auto reply = Value::parse(*answer.body);
        if (!reply) {
            warDebug("account platform, " + path + ": no JSON");
            say(I18N("数据错误"));
            return fail();
        }
        warDebug("account platform, " + path + ": code " + (*reply)["code"].text("0"));
        if (!reply->isRecord() && !reply->isList()) return fail();
        const Value code = (*reply)["code"];
        if (!code.present() || code.is(0)) return ok(*reply);
        say((*reply)["msg"].text());
        fail();
    };
    Net::get().post(settings().apiBase + path, body, scope_.wrap(answered));
}

void ZUZIZ::payProduct(const Value& order, std::function<void(const Value& status)> done) {
    if (!order["price"].present() || !order["product_id"].present()) return done("0");
    Value parm = order.copy();
    if (userInfo_.present()) {
        parm.set("open_id", userInfo_["id"]);
        parm.set("token", userInfo_["token"]);
    }
    parm.set("time", std::to_string(getSecondTime()));
    const auto ordered = [=, this](const Value& reply) {
        Value placed = reply["data"];
        Value methods =
            NativeBridge::get()
                .call("ZUZIZ", "getPayNameList")
                .value_or(Value::list({Value{{"id", 1}, {"icon", "sdk/ali.png"}, {"name", I18N("支付宝")}}}));
        if (methods.isText()) methods = Value::parse(methods.text()).value_or(Value());
        if (!placed.present() || methods.size() == 0) return done("0");
        placed.set("title", order["title"]);
        placed.set("body", order["body"]);
        if (methods.size() == 1) return payWith(methods.at(0)["id"], placed, done);
        createPayUI(methods, order["price"].text(), scope_.wrap([=, this](const Value& method) {
            method.present() ? payWith(method["id"], placed, done) : done(SDKManager::kClosed);
        }));
    };
    sendRequest("pay/create_order", parm, ordered, [done] { done("0"); });
}

void ZUZIZ::payWith(const Value& method, const Value& order, const std::function<void(const Value&)>& done) {
    Value parm = order.copy();
    parm.set("payId", method);
    if (!NativeBridge::get().call("ZUZIZ", "pay", parm, done)) done("0");
}

}  // namespace qv
