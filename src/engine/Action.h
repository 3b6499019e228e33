// Things that a node does over time, put together from small steps:
//     button->run(seq(wait(0.1), together(moveBy({0, 30}, 0.5), fadeOut(0.5)), removeSelf()));
// A sequence hands on left-over time, so its length is the sum of its steps. Actions start on the first frame
// after run() on which their node is in the running scene, stand still while it sleeps, and end with it for good.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/Geometry.h"

namespace qv {

class Node;

class Action {
public:
    // One step. advance() uses up time and returns what is left of it once done, below 0 while it still runs.
    class Step {
    public:
        virtual ~Step() = default;
        virtual void begin(Node&) {}
        virtual double advance(Node&, double seconds) = 0;
        virtual double length() const = 0;  // seconds of one run; endless steps say infinity
        virtual std::unique_ptr<Step> clone() const = 0;
    };

    Action() = default;
    explicit Action(std::unique_ptr<Step> step) : step_(std::move(step)) {}
    Action(const Action& other) : step_(other.step_ ? other.step_->clone() : nullptr) {}
    Action(Action&&) noexcept = default;
    Action& operator=(Action other) noexcept {
        step_ = std::move(other.step_);
        return *this;
    }

    explicit operator bool() const { return step_ != nullptr; }
    void begin(Node& node) const { step_->begin(node); }
    double advance(Node& node, double seconds) const { return step_->advance(node, seconds); }
    double length() const { return step_ ? step_->length() : 0; }

private:
    std::unique_ptr<Step> step_;
};

// How progress runs from 0 to 1.
using Ease = float (*)(float);
namespace ease {
float line(float t);
float in(float t);  // quadratic
float out(float t);
float inOut(float t);    // cubic
float backOut(float t);  // overshoots and settles
float backIn(float t);   // first draws back
float exponentialOut(float t);
float softOut(float t);  // a little faster at first
}  // namespace ease

Action seq(std::vector<Action> steps);
Action together(std::vector<Action> steps);  // lasts as long as its longest member
Action repeat(int times, Action);
Action forever(Action);          // a round without any length runs once a frame
Action on(Node* other, Action);  // drives another node; when that is gone, the time passes all the same

Action wait(double seconds);
Action call(std::function<void()>);

Action moveBy(Vec2 way, double seconds, Ease = ease::line);
Action moveTo(Vec2 place, double seconds, Ease = ease::line);
Action scaleTo(float scale, double seconds, Ease = ease::line);
Action scaleTo(float x, float y, double seconds, Ease = ease::line);
Action rotateBy(float clockwise, double seconds, Ease = ease::line);
Action rotateTo(float clockwise, double seconds, Ease = ease::line);  // to this very angle, never the short way
Action turnTo(float clockwise, double seconds, Ease = ease::line);    // to the same direction, by the short way
// On a curve to `end` that leaves towards `first` and arrives from `second`; all three from where the node starts.
Action curveBy(Vec2 first, Vec2 second, Vec2 end, double seconds, Ease = ease::line);
Action fadeTo(int opacity, double seconds);
Action fadeIn(double seconds);   // to 255
Action fadeOut(double seconds);  // to 0
Action show();
Action hide();
Action blink(int times, double seconds);  // hidden and shown so often; shown at the end
Action removeSelf();

// Calls `step` with the progress, eased: for everything that has no action of its own.
Action tween(double seconds, std::function<void(Node&, float progress)> step, Ease = ease::line);

template <class... A>
std::vector<Action> actionList(A... actions) {
    std::vector<Action> list;
    list.reserve(sizeof...(actions));
    (list.push_back(std::move(actions)), ...);
    return list;
}
template <class... More>
Action seq(Action first, More... more) {
    return seq(actionList(std::move(first), std::move(more)...));
}
template <class... More>
Action together(Action first, More... more) {
    return together(actionList(std::move(first), std::move(more)...));
}

}  // namespace qv
