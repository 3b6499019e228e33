// A tap means what the player has seen. It counts when the button under his finger has been there for a moment, with
// the same words and pictures. If it has come, changed or been uncovered since, he has aimed at something else, and it
// does not even give way. A double tap is one click, as a button that he has just touched waits like a new one, unless
// it is `quick`. Built anew in its place a button is still the same, unless it has another name, and the numbers on it
// may run on.
//
// Who touches the very spot again after his button has gone may still mean it. So for a moment, and as long as he waits
// for an answer, that touch does not reach the bare ground; and what has taken its place waits longer if he has pressed
// again and again. What costs real money waits until it has been there for a second without a touch: nobody pays by
// pressing on.
#pragma once

#include <cstddef>
#include <optional>
#include <vector>

#include "engine/Geometry.h"

namespace qv {

class Node;
struct TouchHandler;

class Sight {
public:
    struct Button {
        Button(const Node&, Rect open, const TouchHandler&);
        bool standsFor(const Button& before) const;  // in its place
        bool is(const Button& before) const;

        Rect box;           // as far as it can be seen
        const Node* sheet;  // only to tell it from others; may be gone
        std::size_t face;   // tells apart what is written and drawn on it; 0 once it has been touched
        bool quick, dear;
    };
    using Buttons = std::vector<Button>;  // topmost first

    Buttons* pass(double seconds);  // to be filled with what he sees now; null: he has only just looked
    bool knows(Vec2 at, const Buttons& now) const;
    bool touched(Vec2 at, const Buttons& now);  // whether he knows what is here
    // He knows what his click has changed on the button, such as a switch.
    void clicked(Vec2 at, const Buttons& before, const Buttons& now);
    bool hasDoubleTapped() const { return pressed_ && pressed_->isDouble; }  // where he has pressed last

    bool waits = false;  // for what comes of his last touches

private:
    struct Look {
        double time;
        Buttons buttons;
    };

    struct Pressed {
        Button button;
        Vec2 at;
        double time;
        int times;              // in a row
        bool isDouble = false;  // he has touched it again, too soon to count
    };

    Buttons& look();
    const Buttons& aMomentAgo() const;
    bool pressesOn(Vec2 at) const;  // where he has pressed last
    bool mayMeanPressed(Vec2 at, const Button* now) const;

    double time_ = 0, calmSince_ = 0;  // since when something dear is there and he has touched nothing
    std::vector<Look> looks_;          // the oldest first; those that are out of date lend their room to new ones
    std::optional<Pressed> pressed_;
};

}  // namespace qv
