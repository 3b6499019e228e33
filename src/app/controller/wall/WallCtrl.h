// The city's wall: how much it still bears, the heroes who defend it and what they add, and the fire to be put out.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class Label;
class LevelBadge;
class Progress;
class Sprite;
class qvButton;

class WallCtrl : public PageCtrl {
public:
    explicit WallCtrl(const Value& wall);

private:
    Vec2 onWall(Vec2 painted) const;  // from a place on the painting
    void addFire();
    void addButtons();
    void addStrength();
    void createView(const Value& wall);
    void addGains(const Value& wall);
    void addPost(const Value& post, Vec2 middle);
    void chooseHero(const Value& post);
    void showStrength(const Value& defence);

    Sprite* painting_;
    Node* view_ = nullptr;
    Progress* bar_ = nullptr;
    Label* strength_ = nullptr;
    LevelBadge* level_ = nullptr;
    qvButton* putOut_ = nullptr;
};

}  // namespace qv
