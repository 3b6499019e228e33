// The game's own account platform: registration, login, change of password and payment orders. It is a service apart
// from the game servers, with requests and answers of its own form. AccountView shows it to the player.
#pragma once

#include <functional>
#include <string>

#include "app/sdk/qv/Accounts.h"
#include "base/Life.h"

namespace qv {

class AccountView;
class Node;

class ZUZIZ {
public:
    // Shows the login view over `screen`. `done` gets the account's record; absent when the platform sent none.
    void login(Node& screen, std::function<void(const Value& account)> done);

    // What the views ask for. While one request is open, others are ignored.
    void exeLogin(const std::string& username, const std::string& password);
    void exeRegister(const std::string& username, const std::string& password, bool wasProposed);
    void exeUpdatePwd(const std::string& username, const std::string& oldPassword, const std::string& newPassword);
    void quickRegisterCallback(std::function<void(const Accounts::Proposal&)> done);

    // `status` is 1 or "1" when the order was paid.
    void payProduct(const Value& order, std::function<void(const Value& status)> done);

    Accounts& accounts() { return accounts_; }
    void setChidValue(std::string channel = {}) { channel_ = std::move(channel); }  // that the platform is told
    void setRememberPassword(bool remember) { isRememberPassword_ = remember; }

private:
    using Answered = std::function<void(const Value& reply)>;

    bool checkUserName(const std::string& username);
    void ask(const std::string& path, const Value& parm, Answered ok);  // for the views
    void sendRequest(const std::string& path, const Value& parm, Answered ok, const std::function<void()>& fail);
    void post(const std::string& path, const std::string& body, const Answered& ok, const std::function<void()>& fail);
    void returnUserInfo(const Value& reply, const std::string& username, const std::string& password);
    void keepAccount();
    void payWith(const Value& method, const Value& order, const std::function<void(const Value&)>& done);
    void say(const std::string& text);

    Accounts accounts_;
    std::string channel_;
    Value userInfo_;  // the account that is logged in, or the last one used
    bool isRememberPassword_ = true, isBusy_ = false;
    std::function<void(const Value&)> loginCallback_;
    Weak<AccountView> view_;
    Scope scope_;
};

}  // namespace qv
