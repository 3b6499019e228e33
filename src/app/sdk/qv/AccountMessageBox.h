// A message of the account platform over its forms, with up to two buttons.
#pragma once

#include "app/sdk/qv/AccountView.h"

namespace qv {

class AccountMessageBox : public Node {
public:
    explicit AccountMessageBox(AccountMessage);

private:
    void addButton(float middle, float width, const std::string& text, bool isOk);

    AccountMessage message_;
    Node* board_ = nullptr;
};

}  // namespace qv
