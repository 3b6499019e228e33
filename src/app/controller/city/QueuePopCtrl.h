// The orders of one queue type as the server describes them: those that run, with their buttons, and below them the
// places of the waiting line.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class QueuePopCtrl : public PopCtrl {
public:
    explicit QueuePopCtrl(std::string queueType);  // "2", "3" or "4"

    const std::string& getQueueType() const { return queueType_; }
    Node* getTaskButton(int step, const Value& task) override;

private:
    void load();
    void createView(const Value& data);
    void addRunning(const Value& orders, const Value& message, float height);
    void addWaiting(const Value& data);
    void createQueueTileNode(Node& row, const Value& order, Node& list);
    std::unique_ptr<Node> createWaitQueueFaceNode(const Value& place, Node& list);
    void press(const Value& button, const Value& queueType);

    std::string queueType_;
    Window window_;
    Node* content_ = nullptr;
    Weak<Node> speed_;  // of the last order
};

}  // namespace qv
