// How many soldiers of one kind? What they cost and how long they take follows the number.
#pragma once

#include <functional>

#include "app/navigation/PopCtrl.h"

namespace qv {

class CostTable;
class CountPicker;
class Label;
class TimeNode;

class RecruitArmyPopCtrl : public PopCtrl {
public:
    RecruitArmyPopCtrl(const Value& kind, std::function<void(const Value& data)> recruited);
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;  // and chooses how many
    void showOwned(const Value& kind);                         // soldiers may arrive meanwhile

private:
    void createView(const Value& data);
    void addCount(int count);
    void setCount(int);
    void recruit();

    std::function<void(const Value&)> recruited_;
    Window window_;
    Value cid_, data_;
    Node *head_ = nullptr, *order_ = nullptr;
    CostTable* costs_ = nullptr;
    CountPicker* picker_ = nullptr;
    Label* count_ = nullptr;
    TimeNode* time_ = nullptr;
    int most_ = 1;
};

}  // namespace qv
