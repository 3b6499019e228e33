// A tap means what the player has seen. It counts when the button under his finger has been there for a moment, with
// the same words and pictures. If it has come, changed or been uncovered since, he has aimed at something else, and it
// does not even give way. A double tap is one click, as a button that he has just touched waits like a new one, unless
// it is `quick`. Built anew in its place a button is still the same, unless it has another name, and the numbers on it
// may run on. Once it has gone, who has pressed it may mean it for a while longer: so a touch there does not reach the
// bare ground, nor, if he has pressed it again and again, what has taken its place.
#pragma once

#include <cstddef>
#include <optional>
#include <vector>

#include "engine/Geometry.h"

namespace qv {

class Node;

class Sight {
public:
    struct Button {
        Button(const Node&, bool quick);
        bool standsFor(const Button& before) const;  // in its place
        bool is(const Button& before) const;

        Rect box;
        const Node* sheet;  // only to tell it from others; may be gone
        std::size_t face;   // tells apart what is written and drawn on it; 0 once it has been touched
        bool quick;
    };
    using Buttons = std::vector<Button>;  // topmost first

    Buttons* pass(double seconds);  // to be filled with what he sees now; null: he has only just looked
    bool knows(Vec2 at, const Buttons& now) const;
    bool touched(Vec2 at, const Buttons& now);  // whether he knows what is here
    void clicked(Vec2 at, const Buttons& now);  // he knows what his click has changed on the button, such as a switch

private:
    struct Look {
        double time;
        Buttons buttons;
    };

    Buttons& look();
    const Buttons& aMomentAgo() const;
    bool mayMeanPressed(Vec2 at, const Button* now) const;

    double time_ = 0;
    std::vector<Look> looks_;  // the oldest first; those that are out of date lend their room to new ones
    std::optional<Button> pressed_;
    int presses_ = 0;    // of that one, in a row
    double closed_ = 0;  // when a click last took its own button away
};

}  // namespace qv
