// Where a team is arranged: heroes are drawn from the row below onto the formation, change places there, and get their
// soldiers. Nothing counts until it is saved.
//     pushScreen("LineupTeamCtrl", {{"team_type", gameSys::kTEAM_TYPE_ARENA}, {"fromPage", "ArenaCtrl"}});
// `fromPage` says which screen waits below; without it the way back leads to the city.
#pragma once

#include "app/controller/lineup/TeamModel.h"
#include "app/navigation/PageCtrl.h"

namespace qv {

class AttackPlate;
class FormationView;
class HeroShelf;
class qvButton;

class LineupTeamCtrl : public PageCtrl {
public:
    explicit LineupTeamCtrl(const Value& arguments);

    Node* getTaskButton(int step, const Value& task) override;

private:
    void addFormation();
    void addButtons();
    void load(int team, std::function<void()> then = {});
    void show();
    void showHint();
    void edited();  // after every change: what it means for attack, advice and saving

    void drop(Vec2 screen, const Value& hero);
    void exchange(int from, int onto);
    void tapCell(int cell);
    void arm();
    void save();
    void takeHomeTeam();
    void back();
    void leave();

    int guidedCell() const;  // the only one that takes heroes while the tutorial insists; 0: all do
    void guidePlacing();

    int teamType_;
    std::string fromPage_;
    TeamModel team_;
    Value texts_;
    FormationView* formation_ = nullptr;
    AttackPlate* attack_ = nullptr;
    HeroShelf* shelf_ = nullptr;
    qvButton *back_ = nullptr, *save_ = nullptr, *best_ = nullptr, *home_ = nullptr;
    Weak<Node> hint_;
    bool hinted_ = false;
    int saves_ = 0;
    Weak<Node> hand_;      // of the tutorial
    bool placed_ = false;  // its hero stands
};

}  // namespace qv
