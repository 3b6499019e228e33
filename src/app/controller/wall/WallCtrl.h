// The city's wall: how much it still bears, the heroes who defend it and what they add, and the fire to be put out.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class Label;
class LevelBadge;
class List;
class Progress;
class qvButton;

class WallCtrl : public PageCtrl {
public:
    explicit WallCtrl(const Value& wall);

private:
    void addFire(Node& painting);
    void addButtons();
    void addStrength();
    void askAnew() override;
    void createView(const Value& wall);
    void addGains(const Value& wall);
    void addDefenders(const Value& posts);
    void fillPost(Node& cell, const Value& post);
    void chooseHero(const Value& post);
    void showStrength(const Value& defence);

    Node* view_ = nullptr;
    List* posts_ = nullptr;
    Progress* bar_ = nullptr;
    Label* strength_ = nullptr;
    LevelBadge* level_ = nullptr;
    qvButton* putOut_ = nullptr;
};

}  // namespace qv
