// Everything that the lord has going at once: a row for each running queue with a way to speed it up, and one for each
// idle place. Folds in behind its button, which then tells how many rows there are.
#pragma once

#include "app/navigation/BaseCtrl.h"

namespace qv {

class qvButton;

class HomeQueueCtrl : public BaseCtrl {
public:
    HomeQueueCtrl();

    void updateQueue();
    void startQueue(const std::string& type);      // from an idle row
    void speedUp(const Value& record, bool free);  // from a running one

private:
    std::vector<Value> updateData() const;
    void toggle();

    qvButton* button_;
    Node *left_ = nullptr, *right_ = nullptr;  // arrows: what a touch would do
    Node* rows_ = nullptr;
};

}  // namespace qv
