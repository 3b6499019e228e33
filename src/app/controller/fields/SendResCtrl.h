// Sends goods to another lord: how much of each, and what the road takes of it.
#pragma once

#include <array>

#include "app/controller/fields/SupportLoad.h"
#include "app/navigation/PopCtrl.h"

namespace qv {

class CountPicker;
class Label;

class SendResCtrl : public PopCtrl {
public:
    explicit SendResCtrl(const Value& transport);  // `data` of the reply that offered it

private:
    void addGoods(Node& column);
    void addReceiver(Node& column);
    void change(std::size_t good, int amount);
    void showAmounts();
    void send();

    Value transport_;
    SupportLoad load_;
    int capacity_;
    std::array<CountPicker*, kFieldResources.size()> pickers_{};
    std::array<Label*, kFieldResources.size()> amounts_{};
    Label *tax_ = nullptr, *arriving_ = nullptr;
};

}  // namespace qv
