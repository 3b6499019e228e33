#include "engine/Action.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/Node.h"

namespace qv {

namespace ease {
float line(float t) { return t; }
float in(float t) { return t * t; }
float out(float t) { return t * (2 - t); }
float inOut(float t) { return t < 0.5f ? 4 * t * t * t : 1 - std::pow(2 - 2 * t, 3.0f) / 2; }
float backOut(float t) {
    constexpr float kOver = 1.70158f;
    const float u = t - 1;
    return u * u * ((kOver + 1) * u + kOver) + 1;
}
float backIn(float t) {
    constexpr float kOver = 1.70158f;
    return t * t * ((kOver + 1) * t - kOver);
}
float exponentialOut(float t) { return t >= 1 ? 1 : 1 - std::pow(2.0f, -10 * t); }
float softOut(float t) { return std::pow(t, 1 / 1.2f); }
}  // namespace ease

namespace {

constexpr double kRuns = -1;  // advance(): not done yet
constexpr double kEndless = std::numeric_limits<double>::infinity();

template <class Self>
class StepOf : public Action::Step {
public:
    std::unique_ptr<Step> clone() const override { return std::make_unique<Self>(static_cast<const Self&>(*this)); }
};

class Call : public StepOf<Call> {
public:
    explicit Call(std::function<void(Node&)> call) : call_(std::move(call)) {}
    double advance(Node& node, double seconds) override {
        call_(node);
        return seconds;
    }
    double length() const override { return 0; }

private:
    std::function<void(Node&)> call_;
};

// Anything with a length: `start` looks at the node and gives what each moment does to it.
class Tween : public StepOf<Tween> {
public:
    using Moment = std::function<void(Node&, float)>;
    using Start = std::function<Moment(Node&)>;

    Tween(double length, Ease ease, Start start)
        : length_(std::max(length, 0.0)), ease_(ease), start_(std::move(start)) {}
    void begin(Node& node) override {
        passed_ = 0;
        moment_ = start_ ? start_(node) : Moment();
    }
    double advance(Node& node, double seconds) override {
        passed_ += seconds;
        const bool over = passed_ >= length_ - 1e-9;
        const float progress = over ? 1.0f : static_cast<float>(passed_ / length_);
        if (moment_) moment_(node, ease_(progress));
        return over ? std::max(passed_ - length_, 0.0) : kRuns;
    }
    double length() const override { return length_; }

private:
    double length_, passed_ = 0;
    Ease ease_;
    Start start_;
    Moment moment_;
};

class Sequence : public StepOf<Sequence> {
public:
    explicit Sequence(std::vector<Action> steps) : steps_(std::move(steps)) {}
    void begin(Node& node) override {
        at_ = 0;
        if (!steps_.empty()) steps_[0].begin(node);
    }
    double advance(Node& node, double seconds) override {
        while (at_ < steps_.size()) {
            seconds = steps_[at_].advance(node, seconds);
            if (seconds < 0) return kRuns;
            if (node.removed()) return seconds;  // a step removed the node: nothing after it runs
            if (++at_ < steps_.size()) steps_[at_].begin(node);
        }
        return seconds;
    }
    double length() const override {
        double sum = 0;
        for (const Action& step : steps_) sum += step.length();
        return sum;
    }

private:
    std::vector<Action> steps_;
    std::size_t at_ = 0;
};

class Together : public StepOf<Together> {
public:
    explicit Together(std::vector<Action> members) : members_(std::move(members)), left_(members_.size(), kRuns) {}
    void begin(Node& node) override {
        left_.assign(members_.size(), kRuns);
        for (const Action& member : members_) member.begin(node);
    }
    double advance(Node& node, double seconds) override {
        double left = seconds;
        for (std::size_t i = 0; i < members_.size(); ++i) {
            left_[i] = left_[i] < 0 ? members_[i].advance(node, seconds) : seconds;
            if (node.removed()) return seconds;
            left = left_[i] < 0 || left < 0 ? kRuns : std::min(left, left_[i]);
        }
        return left;
    }
    double length() const override {
        double longest = 0;
        for (const Action& member : members_) longest = std::max(longest, member.length());
        return longest;
    }

private:
    std::vector<Action> members_;
    std::vector<double> left_;  // below 0 while the member runs
};

class Repeat : public StepOf<Repeat> {
public:
    static constexpr int kForever = -1;
    Repeat(int times, Action round) : times_(times), round_(std::move(round)) {}
    void begin(Node& node) override {
        done_ = 0;
        round_.begin(node);
    }
    double advance(Node& node, double seconds) override {
        while (times_ == kForever || done_ < times_) {
            const double left = round_.advance(node, seconds);
            if (left < 0) return kRuns;
            if (node.removed()) return left;
            ++done_;
            round_.begin(node);
            if (times_ == kForever && left >= seconds) return kRuns;  // no time used: the next round waits a frame
            seconds = left;
        }
        return seconds;
    }
    double length() const override { return times_ == kForever ? kEndless : times_ * round_.length(); }

private:
    int times_, done_ = 0;
    Action round_;
};

class Bound : public StepOf<Bound> {
public:
    Bound(Node* other, Action action) : other_(other), action_(std::move(action)) {}
    void begin(Node&) override {
        passed_ = 0;
        if (Node* node = other_.get()) action_.begin(*node);
    }
    double advance(Node&, double seconds) override {
        passed_ += seconds;
        if (Node* node = other_.get()) return action_.advance(*node, seconds);
        return passed_ >= action_.length() ? std::min(seconds, passed_ - action_.length()) : kRuns;
    }
    double length() const override { return action_.length(); }

private:
    Weak<Node> other_;
    Action action_;
    double passed_ = 0;
};

template <class S, class... A>
Action make(A&&... arguments) {
    return Action(std::make_unique<S>(std::forward<A>(arguments)...));
}

}  // namespace

Action seq(std::vector<Action> steps) { return make<Sequence>(std::move(steps)); }
Action together(std::vector<Action> steps) { return make<Together>(std::move(steps)); }
Action repeat(int times, Action round) { return make<Repeat>(std::max(times, 0), std::move(round)); }
Action forever(Action round) { return make<Repeat>(Repeat::kForever, std::move(round)); }
Action on(Node* other, Action action) { return make<Bound>(other, std::move(action)); }

Action wait(double seconds) { return make<Tween>(seconds, ease::line, nullptr); }
Action call(std::function<void()> call) {
    return make<Call>([call = std::move(call)](Node&) { call(); });
}
Action moveBy(Vec2 way, double seconds, Ease ease) {
    return make<Tween>(seconds, ease, [way](Node&) -> Tween::Moment {
        return [way, done = Vec2{}](Node& node, float t) mutable {  // others may move the node meanwhile
            node.setPosition(node.position() + way * t - done);
            done = way * t;
        };
    });
}

Action moveTo(Vec2 place, double seconds, Ease ease) {
    return make<Tween>(seconds, ease, [place](Node& start) -> Tween::Moment {
        return [from = start.position(), place](Node& node, float t) {
            node.setPosition(t == 1 ? place : from + (place - from) * t);
        };
    });
}

Action scaleTo(float scale, double seconds, Ease ease) { return scaleTo(scale, scale, seconds, ease); }
Action scaleTo(float x, float y, double seconds, Ease ease) {
    return make<Tween>(seconds, ease, [x, y](Node& start) -> Tween::Moment {
        return [fromX = start.scaleX(), fromY = start.scaleY(), x, y](Node& node, float t) {
            t == 1 ? node.setScale(x, y) : node.setScale(fromX + (x - fromX) * t, fromY + (y - fromY) * t);
        };
    });
}

Action rotateBy(float clockwise, double seconds, Ease ease) {
    return make<Tween>(seconds, ease, [clockwise](Node& start) -> Tween::Moment {
        return [from = start.rotation(), clockwise](Node& node, float t) { node.setRotation(from + clockwise * t); };
    });
}

Action rotateTo(float clockwise, double seconds, Ease ease) {
    return make<Tween>(seconds, ease, [clockwise](Node& start) -> Tween::Moment {
        return [from = start.rotation(), clockwise](Node& node, float t) {
            node.setRotation(from + (clockwise - from) * t);
        };
    });
}

Action turnTo(float clockwise, double seconds, Ease ease) {
    return make<Tween>(seconds, ease, [clockwise](Node& start) -> Tween::Moment {
        return [from = start.rotation(), way = std::remainder(clockwise - start.rotation(), 360.0f)](
                   Node& node, float t) { node.setRotation(from + way * t); };
    });
}

Action curveBy(Vec2 first, Vec2 second, Vec2 end, double seconds, Ease ease) {
    return make<Tween>(seconds, ease, [first, second, end](Node& start) -> Tween::Moment {
        return [from = start.position(), first, second, end](Node& node, float t) {
            const float rest = 1 - t;
            node.setPosition(from + first * (3 * rest * rest * t) + second * (3 * rest * t * t) + end * (t * t * t));
        };
    });
}

Action fadeTo(int opacity, double seconds) {
    return make<Tween>(seconds, ease::line, [opacity](Node& start) -> Tween::Moment {
        return [from = start.opacity(), opacity](Node& node, float t) {
            node.setOpacity(from + static_cast<int>(std::lround(static_cast<float>(opacity - from) * t)));
        };
    });
}

Action fadeIn(double seconds) { return fadeTo(255, seconds); }
Action fadeOut(double seconds) { return fadeTo(0, seconds); }
Action show() {
    return make<Call>([](Node& node) { node.setVisible(true); });
}
Action hide() {
    return make<Call>([](Node& node) { node.setVisible(false); });
}
Action blink(int times, double seconds) {
    const double half = times > 0 ? seconds / times / 2 : 0;
    return repeat(times, seq(hide(), wait(half), show(), wait(half)));
}
Action removeSelf() {
    return make<Call>([](Node& node) { node.remove(); });
}

Action tween(double seconds, std::function<void(Node&, float)> step, Ease ease) {
    return make<Tween>(seconds, ease, [step = std::move(step)](Node&) { return step; });
}

}  // namespace qv
