// The accounts used on this device, the latest on top, dropping down from the login form's first line.
#pragma once

#include <functional>

#include "app/sdk/qv/AccountView.h"
#include "base/Value.h"

namespace qv {

class Accounts;

struct AccountListOptions {
    std::function<void(const Value& account)> filledIn{};  // chosen, or the latest one left after another was deleted
    std::function<void(AccountMessage question)> asks{};
    std::function<void(bool isEmpty)> closed{};
};

class AccountList : public Node {
public:
    AccountList(Accounts&, Vec2 top, AccountListOptions);  // `top`: the middle of its upper edge

private:
    void reloadUserAccoutNode();
    void fill(Node& row, const Value& account);
    void askToForget(const std::string& username);
    void forget(const std::string& username);
    void choose(const Value& account);

    Accounts& accounts_;
    Vec2 top_;
    AccountListOptions options_;
    Node* rows_ = nullptr;
};

}  // namespace qv
