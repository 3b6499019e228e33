// The travelling merchant: four offers to barter for or to buy with real money, new ones every few hours. What the
// player has locked stays.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class MysteryShopCtrl : public PopCtrl {
public:
    MysteryShopCtrl();
    void load();

private:
    bool renew(const Value& parm);  // whether it asked
    void createView(const Value& state);
    void addOffer(const Value& slot, int pos);
    void addBarter(Node& card, const Value& offer, int pos);
    void addPack(Node& card, const Value& offer, int pos);
    void addLock(Node& card, Value offer, int pos);
    void addRefresh(const Value& state);
    void addClock(Node& box, double seconds);
    void barter(const Value& offer, int pos);
    void showRules();

    Node *board_ = nullptr, *view_ = nullptr;
};

}  // namespace qv
