// Before a fight: who holds the stage, what it gives, and the ways to take it. For an elite chapter with all its
// stages; `sub_stage_id` of the options selects one of them.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class EliteStages;
class Label;

class StageDetailCtrl : public PopCtrl {
public:
    explicit StageDetailCtrl(Value defStageData, const Value& parmData = {});

    void topCallback() override;
    void askAnew() override {}  // the next press tells what a sweep has brought
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;

private:
    void initView();

    void createEasyStage(const Value& data);
    void addHolder(const Value& data);
    void addSweepBox(const Value& data);
    void showScrolls(const Value& left);
    void sweep(const Value& id, int diff);

    void createHighStage(const Value& data);
    void showStage(const Value& stage);
    void describe(const Value& stage);
    void addWays(const Value& stage);
    void sweepElite(const Value& stage);
    void fightElite(Value stage);

    void addFight(Vec2 middle, int task, std::function<void()> pressed);
    void fight(const Value& stage);

    Value defStageData_;
    Value wanted_;                             // number of the chosen elite stage
    Node *left_ = nullptr, *right_ = nullptr;  // the two panels
    Node* content_ = nullptr;                  // of the right one, for the chosen elite stage
    EliteStages* stages_ = nullptr;
    Weak<Label> scrolls_;
};

}  // namespace qv
