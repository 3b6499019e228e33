#include "engine/Sight.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <string_view>
#include <utility>

#include "engine/Node.h"
#include "engine/Touch.h"

namespace qv {

namespace {

constexpr double kMoment = 0.3;  // longer than a quick finger needs for its second tap
constexpr double kRead = 1.2;    // an answer, at most
constexpr double kPause = 0.55;  // between presses that are meant one by one
constexpr double kOn = 2.5;      // from an answer to the next press of somebody who goes on

// All that is written and drawn there, also what does not show at the moment: a pressed button has another picture.
void addLooks(const Node& node, std::size_t& looks) {
    const std::string_view content = node.content();
    const bool isPicture = content.ends_with(".png");
    for (const char sign : content)
        if (isPicture || sign < '0' || sign > '9') looks = looks * 31 + static_cast<unsigned char>(sign);
    for (const auto& child : node.children()) addLooks(*child, looks);
}

// The page or window that a button stands on, below the scene: what looks the same on another one asks something else.
const Node* sheetOf(const Node& button) {
    const Node *sheet = button.parent(), *scene = sheet, *root = sheet;
    for (const Node* above = sheet->parent(); above; above = above->parent())
        sheet = std::exchange(scene, std::exchange(root, above));
    return sheet;
}

auto under(auto& buttons, Vec2 at) {
    const auto top = std::ranges::find_if(buttons, [at](const auto& button) { return button.box.contains(at); });
    return top == buttons.end() ? nullptr : &*top;
}

}  // namespace

Sight::Button::Button(const Node& node, Rect open, bool isQuick)
    : box(open), sheet(sheetOf(node)), looks(1), name(0), quick(isQuick) {
    if (quick) return;  // those may change with every tap
    name = std::hash<std::string_view>()(node.nodeName());
    addLooks(node, looks);
    if (looks == 1) looks += static_cast<std::size_t>(node.size().w * node.size().h);  // nothing else tells it apart
}

bool Sight::Button::standsFor(const Button& before) const {
    return sheet == before.sheet && before.box.contains(box.middle());
}

Sight::Buttons* Sight::pass(double seconds) {
    constexpr double kBetween = 0.05;
    time_ += seconds;
    for (Look& look : looks_) look.time = std::min(look.time, time_);
    return looks_.empty() || looks_.back().time - seconds <= time_ - kBetween ? &look() : nullptr;
}

Sight::Buttons& Sight::look() {
    if (looks_.size() > 1 && looks_[1].time <= time_ - kMoment)
        std::ranges::rotate(looks_, looks_.begin() + 1);
    else
        looks_.emplace_back();
    looks_.back().time = std::numeric_limits<double>::infinity();  // the next frame's: he cannot have seen it before
    looks_.back().buttons.clear();
    return looks_.back().buttons;
}

const Sight::Buttons& Sight::aMomentAgo() const {
    auto seen = looks_.begin();
    while (seen + 1 != looks_.end() && seen[1].time <= time_ - kMoment) ++seen;
    return seen->buttons;
}

bool Sight::isNear(Vec2 at) const { return pressed_ && Touch{.at = at, .start = pressed_->at}.isNear(); }

bool Sight::isSame(const Button* button) const {
    const Button* pressed = pressed_ ? under(pressed_->seen, pressed_->at) : nullptr;
    return button && pressed && button->looksLike(*pressed);
}

// A glance tells what has come at once over the page that he has pressed, unless he presses in a row.
double Sight::secondsToSee(const Buttons& now) const {
    constexpr double kGlance = 0.65, kLook = 0.9;
    const Button* pressed = under(pressed_->seen, pressed_->at);
    const auto isOnPage = [pressed](const Button& other) { return pressed && other.sheet == pressed->sheet; };
    const bool atOnce = pressed_->goes == Goes::Anew && pressed_->rests == 0;
    return atOnce && std::ranges::any_of(now, isOnPage) ? kGlance : kLook;
}

bool Sight::knows(Vec2 at, const Buttons& now) const {
    if (looks_.empty()) return true;
    const Button* button = under(now, at);
    if (pressed_ && time_ < pressed_->rests && (isSame(button) || isNear(at))) return false;
    const bool goesByRow = isSame(button) && pressed_->goes == Goes::ToNextRow;
    const auto is = [&](const Button& before) { return goesByRow ? button->looksLike(before) : button->is(before); };
    if (isNear(at)) {
        const Button* then = under(pressed_->seen, at);
        const bool hasCome = button ? !then || !is(*then) : then != nullptr;
        if (hasCome && (time_ < pressed_->time + secondsToSee(now) || (isAwaited() && !button))) return false;
    }
    for (const Button& before : aMomentAgo()) {
        if (!before.box.contains(at)) continue;
        if (button && is(before)) return true;
        const bool isThere = std::ranges::any_of(now, [&](const Button& other) { return other.is(before); });
        if (!isThere) return false;  // he may have aimed at this one
    }
    return !button;
}

bool Sight::touched(Vec2 at, const Buttons& now) {
    const Button* button = under(now, at);
    const bool isKnown = knows(at, now);
    if (isAwaited() && (isSame(button) || (!isKnown && isNear(at)))) {
        ++pressed_->times;
    } else if (isKnown) {
        const bool goesOn = isSame(button) && time_ < pressed_->time + kOn;
        const bool isNext = goesOn && !button->is(*under(pressed_->seen, pressed_->at));
        pressed_ = {now, at, time_, isNext ? Goes::ToNextRow : goesOn ? Goes::On : Goes::Anew};
    }
    if (!isKnown && isNear(at) && (!isSame(button) || pressed_->rests > 0))  // he has yet to see what has come
        pressed_->rests = std::max(pressed_->rests, std::min(time_ + kPause, pressed_->time + kOn));
    if (pressed_ && button && button->quick) pressed_->answer = Answer::Come;  // it waits for none
    if (!isKnown || !button || button->quick) return isKnown;
    look() = now;  // what is marked below, so that the button waits
    for (Look& look : looks_)
        for (Button& before : look.buttons)
            if (button->is(before)) before.looks = 0;
    look() = now;  // what he sees from here on
    return true;
}

void Sight::clicked(Vec2 at, const Buttons& before, const Buttons& now) {
    const Button *was = under(before, at), *button = under(now, at);
    if (!was || !button) return;
    if (std::ranges::any_of(before, [button](const Button& one) { return button->is(one); })) return;  // or uncovered
    const auto knows = [button](Button* one) {
        constexpr float kStill = 10;  // else another one has opened over it
        const bool isSwitch =
            one && one->sheet == button->sheet && (one->box.middle() - button->box.middle()).length() < kStill;
        if (isSwitch) one->looks = button->looks, one->name = button->name;
        return isSwitch;
    };
    if (pressed_ && knows(under(pressed_->seen, at))) pressed_->answer = Answer::Come;
    for (Look& look : looks_)
        if (Button* seen = under(look.buttons, at); seen && seen->looks != 0) knows(seen);
}

bool Sight::released() {
    released_ = time_;
    return !pressed_ || pressed_->answer != Answer::Come || pressed_->times == 1;
}

void Sight::setWaiting(bool on) {
    if (!pressed_) return;
    if (on && pressed_->answer == Answer::None && time_ < released_ + kMoment) pressed_->answer = Answer::Awaited;
    if (on || !isAwaited()) return;
    const double waited = std::min(kRead, time_ - pressed_->time);
    if (waited > kMoment)  // else he has not noticed that he waited
        pressed_->rests = time_ + (pressed_->times > 1 ? waited : pressed_->goes == Goes::Anew ? kMoment : 0);
    pressed_->answer = Answer::Come, pressed_->time = time_;
}

}  // namespace qv
