// Another name for the lord, for a card or for gems.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class Label;
class TextField;

class RenameCtrl : public PopCtrl {
public:
    RenameCtrl();

private:
    void createView(Node& content, const Value& cost);
    void addName(Node& section);
    void addCost(Node& section, const Value& cost);
    void rename();
    void showCards(const Value& number);

    TextField* name_ = nullptr;
    Label* cards_ = nullptr;
    Node* price_ = nullptr;
};

}  // namespace qv
