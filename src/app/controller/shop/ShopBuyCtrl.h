// One of the goods of a shop, and how many of it the player wants. Stays open for more; whoever shows what is owned
// hears of every purchase by KEY_SHOPBUY_EVENT.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class AmountLine;
class CountPicker;
class Label;

class ShopBuyCtrl : public PopCtrl {
public:
    // `from`: the shop. With `isMin` the player can choose more than he can pay.
    ShopBuyCtrl(const Value& goods, int from, bool isMin = false);

private:
    void updateContentView(const Value& data, int count = 1);
    void addGoods(const Value& info, const Value& owned);
    void addCount(const Value& data, int count);
    int most() const;
    void changed(int count);
    void buy();

    Value goods_;
    int from_;
    bool isMin_;
    Node *board_ = nullptr, *content_ = nullptr;
    CountPicker* picker_ = nullptr;  // these are null while there is nothing to choose
    Label* number_ = nullptr;
    AmountLine* cost_ = nullptr;
    Value offer_;
    int count_ = 1;
};

}  // namespace qv
