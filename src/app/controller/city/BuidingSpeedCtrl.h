// Finishes one running queue early: at once for gems, free when little is left, or bit by bit with speed-up items.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class AmountLine;
class Label;
class PropsListCtrl;
class QueueBar;
class qvButton;

class BuidingSpeedCtrl : public PopCtrl {
public:
    // `data`: of the reply that offered it; `type`: of the queue.
    explicit BuidingSpeedCtrl(const Value& arguments);
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;

private:
    void addQueue();
    void addGems();
    std::unique_ptr<Node> createIconNode() const;
    std::string nameLine() const;
    void updateQueueBtnText();
    void itemUsed(const Value& reply);
    void buy();
    void closeAndTell(Value event);

    Value queue_;  // what is built: `build_data` of the reply
    std::string type_;
    Value need_;  // the queue as the items see it
    Node* content_;
    Label* tips_ = nullptr;
    QueueBar* bar_ = nullptr;
    qvButton* gems_ = nullptr;
    AmountLine* price_ = nullptr;
    PropsListCtrl* items_ = nullptr;
};

}  // namespace qv
