// What the player sees of the account platform, over the login page: one form at a time, messages above it, and the
// accounts used before. While it is there, nothing below it can be touched.
#pragma once

#include <functional>
#include <string>

#include "engine/Node.h"

namespace qv {

class AccountForm;
class EditBox;
class LoadingIcon;
class qvButton;
class ZUZIZ;

struct AccountMessage {
    std::string text{}, ok{}, cancel{};       // captions; a button without one is left out
    std::function<void(bool isOk)> chosen{};  // after the message has gone
};

class AccountView : public Node {
public:
    explicit AccountView(ZUZIZ&);

    void createLoginView();
    void createRegisterView(bool wasProposed = false);
    void createUpdatePasswordView(const std::string& username, const std::string& password);
    void createMessageView(AccountMessage);

    void startLoading();
    void stopLoading();

private:
    AccountForm& clearRootNode(std::string_view back, Rect middle);
    void addEye(AccountForm&);
    void addRememberBox(AccountForm&);
    void addBackButton(AccountForm&);
    void fillIn(const Value& account);
    void createChoiceUserView();
    void createQuickRegisterView();

    ZUZIZ& platform_;
    AccountForm* rootNode_ = nullptr;
    EditBox *username_ = nullptr, *password_ = nullptr;  // of the form on show
    qvButton* arrow_ = nullptr;                          // of the login form: opens the accounts used before
    Weak<Node> list_;                                    // of these accounts, while it is open
    LoadingIcon* loading_ = nullptr;
};

}  // namespace qv
