// A tap means what the player has seen. It counts when the button under his finger has been there for a moment, with
// the same words and pictures. If it has come, changed or been uncovered since, he has aimed at something else, and it
// does not even give way. A double tap is one click, as a button that he has just touched waits like a new one, unless
// it is `quick`. Built anew in its place a button is still the same, unless it has another name, and the numbers on it
// may run on.
//
// Whoever presses because nothing has come yet means it once. He waits for what is asked within a moment of his press,
// unless that has changed the button at once. So where he has pressed
// - something else that has come waits until he can have seen it, and bare ground until the answer has come, too;
// - the same button waits for a moment when its answer has come, and as long again if he has pressed it meanwhile;
// - either waits on, a few seconds at most, until he pauses for half a second: so quickly nobody sees what has come.
// Who goes on all the same means it each time, and after the second row also that which comes next under his finger.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/Geometry.h"

namespace qv {

class Node;

class Sight {
public:
    struct Button {
        Button(const Node&, Rect open, bool quick);
        bool standsFor(const Button& before) const;  // in its place
        bool looksLike(const Button& before) const { return looks == before.looks && standsFor(before); }
        bool is(const Button& before) const { return name == before.name && looksLike(before); }

        Rect box;                 // as far as it can be seen
        const Node* sheet;        // only to tell it from others; may be gone
        std::size_t looks, name;  // tell apart what is written and drawn on it; 0 once it has been touched
        bool quick;
    };
    using Buttons = std::vector<Button>;  // topmost first

    Buttons* pass(double seconds);  // to be filled with what he sees now; null: he has only just looked
    bool knows(Vec2 at, const Buttons& now) const;
    bool touched(Vec2 at, const Buttons& now);  // whether he knows what is here
    // He knows what his click has changed on the button, such as a switch.
    void clicked(Vec2 at, const Buttons& before, const Buttons& now);
    void dragged() { pressed_.reset(); }
    // False if what he has pressed for again has come meanwhile: this one means no more than the others.
    bool released();
    void setWaiting(bool);  // for answers, also to what he has not touched

private:
    struct Look {
        double time;
        Buttons buttons;
    };

    enum class Goes : std::uint8_t { Anew, On, ToNextRow };
    enum class Answer : std::uint8_t { None, Awaited, Come };

    struct Pressed {
        Buttons seen;  // just before
        Vec2 at;
        double time;  // or that of the answer
        Goes goes;
        int times = 1;  // until the answer came
        Answer answer = Answer::None;
        double rests = 0;  // until when nothing counts there
    };

    Buttons& look();
    const Buttons& aMomentAgo() const;
    bool isNear(Vec2 at) const;                     // to where he has pressed last
    bool isSame(const Button*) const;               // as he has pressed there, or the next row's
    double secondsToSee(const Buttons& now) const;  // that something else has come there
    bool isAwaited() const { return pressed_ && pressed_->answer == Answer::Awaited; }

    double time_ = 0, released_ = -1;  // when a finger has pressed last
    std::vector<Look> looks_;          // the oldest first; those that are out of date lend their room to new ones
    std::optional<Pressed> pressed_;
};

}  // namespace qv
