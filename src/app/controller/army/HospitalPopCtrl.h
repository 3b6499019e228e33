// Heals the wounded: how many of each kind, for goods and time or at once for gems. While some are being healed, they
// lie over the list with the time that they still need.
#pragma once

#include <functional>

#include "app/navigation/PopCtrl.h"

namespace qv {

class AmountLine;
class Label;
class List;
class TimeNode;

class HospitalPopCtrl : public PopCtrl {
public:
    // `shown` gets every new panel, for a page that shows the wounded too.
    explicit HospitalPopCtrl(std::function<void(const Value& panel)> shown = {});

private:
    void load();
    void addFrame();
    void addButtons();
    void createView(const Value& panel);
    void showTroops(const Value& told);
    void healed(const Value& told);
    void showHealing(const Value& healing);
    void chooseAll();
    void showCost();
    void heal(bool atOnce);
    void order(std::string_view path, const Value& parm, Use);
    void askSack(const Value& troop);
    void treat(const Value& button);

    std::function<void(const Value&)> shown_;
    Value panel_, troops_ = Value::list();
    bool allChosen_ = false;
    Window window_;
    Label *capacity_ = nullptr, *message_ = nullptr;
    List* list_ = nullptr;
    AmountLine *gems_ = nullptr, *goods_ = nullptr;
    TimeNode* time_ = nullptr;
    qvButton *all_ = nullptr, *atOnce_ = nullptr, *inTime_ = nullptr;
    Weak<Node> healing_, sacking_;
};

}  // namespace qv
