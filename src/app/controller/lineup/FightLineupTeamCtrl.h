// Between a stage and its battle: a last look at the home team. Heroes change places, all get their best soldiers in
// one tap, and what has changed goes to the server together with the fight.
//     pushScreen("FightLineupTeamCtrl", stage);  // its record, with `id` and `stage_type`
#pragma once

#include "app/controller/lineup/TeamModel.h"
#include "app/navigation/PopCtrl.h"

namespace qv {

class AttackPlate;
class FormationView;
class qvButton;

class FightLineupTeamCtrl : public PopCtrl {
public:
    explicit FightLineupTeamCtrl(Value stage);

private:
    void addBoard();
    void addButtons();
    void load();
    void show();
    void arm();
    bool mayChange() const;
    void fight();

    void teach();  // that heroes change places, before anything else can be done
    void taught();
    void letOut();

    Value stage_;
    TeamModel team_;
    bool loaded_ = false, taught_ = false;
    Window window_;
    Node *board_ = nullptr, *hint_ = nullptr, *lesson_ = nullptr;
    FormationView* formation_ = nullptr;
    AttackPlate* attack_ = nullptr;
    qvButton *page_ = nullptr, *best_ = nullptr, *fight_ = nullptr;
};

}  // namespace qv
