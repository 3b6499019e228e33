// Time left, also while nobody looks: a countdown knows its end, and whoever shows it only reads what is left.
//     everySecond(*label, [label, award = Countdown(60)] { label->setText(qvdisplay::formatTime(award.left())); });
#pragma once

#include <functional>

#include "engine/Node.h"

namespace qv {

class Countdown {
public:
    Countdown() = default;  // over
    explicit Countdown(double seconds);

    int left() const;  // whole seconds, never below 0
    bool over() const { return left() == 0; }
    bool ended();  // is over since it was asked last: true once, when it is time to ask the server

private:
    double end_ = 0;  // on the steady clock
    bool told_ = true;
};

// Calls once a second while the node is on screen, the first time as soon as it comes there, again and again.
void everySecond(Node&, std::function<void()>);

float percent(double part, double whole);  // 0 to 100; 0 of nothing

}  // namespace qv
