// For developers: a battle from a file in which one hero skill after another can be watched. It has no result.
#pragma once

#include "app/navigation/PageCtrl.h"
#include "battle/BattleSim.h"

namespace qv {

class BattleField;

class FightSkillCtrl : public PageCtrl {
public:
    explicit FightSkillCtrl(int index = 0);  // the place of a skill in the list; 0: the last one chosen

    Value getDanmuData() const override;
    void onEnter() override;

private:
    void addField(const Value& fight);
    void addChooser();
    void createSkillList();
    void setFightSkillIndex(int index);  // fights anew, with the skill of this place in the list

    Value skills_;
    BattleField* field_ = nullptr;
};

}  // namespace qv
