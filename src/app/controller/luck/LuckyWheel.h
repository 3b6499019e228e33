// Twelve prizes on a wheel that turns until one of them stands under the pointer. In its middle lies the button that
// sets it in motion.
#pragma once

#include <functional>

#include "engine/Node.h"

namespace qv {

class Label;
class Sprite;
class qvButton;

// Clockwise, after that many whole turns: the wheel then shows this segment, counted from 1, at three o'clock.
float wheelAngle(int segment, int turns);

class LuckyWheel : public Node {
public:
    // `segments`: records whose `ico` names the prize; `die`: what a turn costs.
    LuckyWheel(const Value& segments, const Value& die, std::function<void()> pressed);

    void turnTo(int segment, std::function<void()> stopped);
    void setReady(bool);  // whether the button can be pressed
    void showCost(const Value& number);

private:
    void addPrizes(const Value& segments);
    void addButton(const Value& die, std::function<void()> pressed);
    void turned();
    void showWon(std::size_t segment);

    Node* wheel_ = nullptr;
    std::vector<Node*> prizes_;
    Sprite* hub_ = nullptr;
    qvButton* button_ = nullptr;
    Label* cost_ = nullptr;
};

}  // namespace qv
