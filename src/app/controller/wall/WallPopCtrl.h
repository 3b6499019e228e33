// Troops of the guild that help to defend the city: who came, who is on the way, and room for more.
#pragma once

#include "app/navigation/PopCtrl.h"
#include "app/parts/army/UseTimes.h"

namespace qv {

class Label;
class TroopList;

class WallPopCtrl : public PopCtrl {
public:
    explicit WallPopCtrl(const Value& help = {});  // without it the server is asked

private:
    void load();
    void show(const Value& help);
    void addList();
    void addButtons(bool hasHelpers);
    void pressRow(const Value& action);
    void press(const Value& button);

    UseTimes arrivals_;
    Value orders_;  // for all helpers, as the server named them last
    Window window_;
    Node* buttons_ = nullptr;
    Label *capacity_ = nullptr, *message_ = nullptr;
    TroopList* list_ = nullptr;
};

}  // namespace qv
