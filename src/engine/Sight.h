// A tap means what the player has seen. It counts when the button under his finger has been there for a moment, with
// the same words and pictures. If it has come, changed or been uncovered since, he has aimed at something else, and it
// does not even give way. A double tap is one click, as a button that he has just touched is like a new one, unless
// it is `quick`. Built anew in its place a button is still the same, unless it has another name, and the numbers on it
// may run on.
//
// Whoever presses on because nothing has come yet means it once. What is asked within a moment of his press is what he
// waits for, unless the button has changed at once. Until he can know what has come, his finger is not heard there:
// - on something else, until he has had time to see it, nearly a second at most;
// - where nothing is left to press, also until the answer has come;
// - on the same button, for a moment after an answer that he had to wait for; if he has pressed it again meanwhile, for
//   as long as he has waited;
// - on either, as long as he goes on without a pause of half a second, but no more than a few seconds.
// Calm presses after that count each time. Where a row goes with each of them, the next row's button counts as the same
// one after the second.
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
