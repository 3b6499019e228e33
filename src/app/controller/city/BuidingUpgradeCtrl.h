// Raises a building or a research by one level: what it brings, what it needs, and the buttons that the server offers.
// The screen knows no rules; it judges only whether the stores hold enough, second by second.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class ConditionList;
class UpgradeItem;

class BuidingUpgradeCtrl : public PopCtrl {
public:
    // `building`: its record of the map; for a research `queueType` is "4" and `treeId` names it.
    explicit BuidingUpgradeCtrl(const Value& arguments);

    const std::string& getQueueType() const { return queueType_; }
    Node* getTaskButton(int step, const Value& task) override;
    void showGuide(const Value& guide);  // the hand points at the button that raises or builds

private:
    void load();
    void createView(const Value& panel);
    void resourcesChanged();
    void queueRemoved(const Value& removed);
    void press(const Value& button);
    void showInfo();
    void meet(const Value& condition);

    Value building_;
    std::string queueType_, treeId_;
    Value panel_;
    Window window_;
    UpgradeItem* item_ = nullptr;
    ConditionList* conditions_ = nullptr;
};

}  // namespace qv
