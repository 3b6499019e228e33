// Troops of the guild that help to defend the city: who came, who is on the way, and room for more.
#pragma once

#include <map>
#include <string>

#include "app/navigation/PopCtrl.h"
#include "kit/Countdown.h"

namespace qv {

class Label;
class List;

class WallPopCtrl : public PopCtrl {
public:
    explicit WallPopCtrl(const Value& help = {});  // without it the server is asked

private:
    void requestData();
    void show(const Value& help);
    void addFrame();
    void addButtons(const Value& buttons);
    void count();
    void unfold(Value row);
    void pressRow(const Value& action);
    void press(const Value& button);

    Value rows_ = Value::list();
    std::map<std::string, Countdown> arrivals_;  // by troop
    Window window_;
    Node* buttons_ = nullptr;
    Label *capacity_ = nullptr, *message_ = nullptr;
    List* list_ = nullptr;
};

}  // namespace qv
