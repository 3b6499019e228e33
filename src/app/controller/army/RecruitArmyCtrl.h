// The barracks: every kind of soldier by class, the chosen one in full at the left, and the queue in which recruits are
// trained.
#pragma once

#include <map>
#include <string>

#include "app/navigation/PageCtrl.h"
#include "kit/Windows.h"

namespace qv {

class List;
class QueueButton;
class RecruitArmyPopCtrl;
class SoldierPanel;
class SoldierTile;
class qvTab;

class RecruitArmyCtrl : public PageCtrl {
public:
    RecruitArmyCtrl();

    void showJumpPage(int mode, const Value& options) override;
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;

private:
    void addFrame();
    void addNote(const Value& note);
    void addBottom();
    void showClass(int tab);
    void fillRow(Node& cell, std::size_t row);
    void choose(const Value& kind);
    void recruit();
    void sendOff(const Value& kind);
    void countAnew();
    void showCounts();

    Value kindOf(const Value& cid) const;
    SoldierTile* bringIntoView(const Value& cid);

    Value kinds_ = Value::list(), shown_ = Value::list();  // all, those of the tab
    Value chosen_;
    Window window_;
    List* list_ = nullptr;
    qvTab* tabs_ = nullptr;
    QueueButton* queue_ = nullptr;
    SoldierPanel* panel_ = nullptr;
    Node* note_ = nullptr;                            // for those who can be called up
    Weak<RecruitArmyPopCtrl> order_;                  // open above
    std::map<std::string, Weak<SoldierTile>> tiles_;  // in sight, by kind
};

}  // namespace qv
