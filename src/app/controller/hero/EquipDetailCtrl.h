// One worn piece of equipment, over the left half of its hero's training pop-up: what it gives, its gems, and the ways
// to make it better, to change it or to take it off.
#pragma once

#include <functional>

#include "app/navigation/BaseCtrl.h"

namespace qv {

class HeroFunctionCtrl;
class qvButton;

class EquipDetailCtrl : public BaseCtrl {
public:
    // `heroes`: the walk through them, for the equipment workshop (see HeroSwitchCtrl). `closed`: by the player.
    EquipDetailCtrl(HeroFunctionCtrl&, Value piece, Value hero, Value heroes, std::function<void()> closed);

    Value piece() const { return piece_["bid"]; }
    qvButton* upgradeButton() const { return upgrade_; }
    qvButton* starButton() const { return star_; }

private:
    void requestCardInfo();
    void createView(const Value& card);
    void addHead(const Value& card);
    float addGems(const Value& card);  // gives the height up to which they reach
    void addButtons(const Value& remind);
    void openWorkshop(int tab);

    HeroFunctionCtrl& page_;
    Value piece_, hero_, heroes_;
    Node *window_, *content_ = nullptr;
    qvButton *upgrade_ = nullptr, *star_ = nullptr;
};

}  // namespace qv
