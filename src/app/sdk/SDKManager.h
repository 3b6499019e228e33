// The way to the channel through which the game was installed: its login, its payment and what it wants to know.
// Desktops and some channels have none of their own; there the game's own account platform logs the player in.
#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class Node;
class ZUZIZ;

class SDKManager : public Single<SDKManager> {
public:
    SDKManager();
    ~SDKManager();

    // Gives the platform's record of the user, absent when the login failed. Views lie on `screen` meanwhile.
    void login(Node& screen, std::function<void(const Value& user)> done);
    void logout(std::function<void()> done);
    static bool isLoginSuccess();

    // `status` is 1 or "1" when the player has paid. `extra` holds the `name` of what he got, or an `error`.
    // Nothing is called when the player has to change to a new app instead.
    using Paid = std::function<void(const Value& status, const Value& extra)>;
    static constexpr const char* kClosed = "closed";  // the status when he wanted none of the ways to pay
    // He has paid, but whether it was credited is still being asked; the answer is another call.
    static constexpr const char* kUnknown = "unknown";
    void pay(const Value& product, Paid done);
    static bool checkNewApp();  // opens its page, if there is one

    // What the channel is told.
    void setLoginServer();
    void setRoleInfo() const;
    void setRoleLevel() const;

    void openForum() const;
    bool hasExitPage() const;
    void showSdkExitUI();  // ends the game if the player wishes so there
    void enterForeground() const;

private:
    class Payment;

    void initPfidAndChid();
    void payProduct(const Value& order, const std::shared_ptr<Payment>&);
    void payInStore(const Value& order, const std::shared_ptr<Payment>&);
    void confirm(const Value& result, const std::shared_ptr<Payment>&);  // until the game server has answered
    void checkReceipt(const Value& result, const Paid& done);

    std::set<std::string> unknown_;    // such products; nobody pays for them once more meanwhile
    std::unique_ptr<ZUZIZ> accounts_;  // where the game's own account platform is used
    Scope scope_;
};

}  // namespace qv
