// The council: six posts, each of which a hero can hold for the good of the realm, and what they bring all together.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class BattleCardCtrl : public PageCtrl {
public:
    explicit BattleCardCtrl(const Value& data);
    void askAnew() override;

private:
    void createView(const Value& data);
    void addGains(const Value& data);
    void chooseHero(const Value& post);

    Node *frame_, *content_ = nullptr;
};

}  // namespace qv
