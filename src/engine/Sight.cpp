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
constexpr double kOn = 1;        // between the touches of somebody who presses on

// All that is written and drawn there, also what does not show at the moment: a pressed button has another picture.
void addFace(const Node& node, std::size_t& face) {
    const std::string_view content = node.content();
    const bool isPicture = content.ends_with(".png");
    for (const char sign : content)
        if (isPicture || sign < '0' || sign > '9') face = face * 31 + static_cast<unsigned char>(sign);
    for (const auto& child : node.children()) addFace(*child, face);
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

Sight::Button::Button(const Node& node, Rect open, const TouchHandler& handler)
    : box(open), sheet(sheetOf(node)), face(1), quick(handler.quick), dear(handler.dear) {
    if (quick) return;  // those may change with every tap
    face += std::hash<std::string_view>()(node.nodeName());
    addFace(node, face);
}

bool Sight::Button::standsFor(const Button& before) const {
    return sheet == before.sheet && before.box.contains(box.middle());
}

bool Sight::Button::is(const Button& before) const { return face == before.face && standsFor(before); }

Sight::Buttons* Sight::pass(double seconds) {
    constexpr double kBetween = 0.05;
    time_ += seconds;
    for (Look& look : looks_) look.time = std::min(look.time, time_);
    if (looks_.empty() || std::ranges::none_of(looks_.back().buttons, &Button::dear)) calmSince_ = time_;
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

bool Sight::pressesOn(Vec2 at) const { return pressed_ && Touch{.at = at, .start = pressed_->at}.isNear(); }

bool Sight::mayMeanPressed(Vec2 at, const Button* now) const {
    if (!pressesOn(at)) return false;
    const bool justNow = time_ < pressed_->time + kOn;
    return now ? justNow && pressed_->times > 1 && !now->is(pressed_->button) : justNow || waits;
}

bool Sight::knows(Vec2 at, const Buttons& now) const {
    if (looks_.empty()) return true;
    const Button* button = under(now, at);
    if (mayMeanPressed(at, button) || (button && button->dear && time_ < calmSince_ + kOn)) return false;
    for (const Button& before : aMomentAgo()) {
        if (!before.box.contains(at)) continue;
        if (button && button->is(before)) return true;
        const bool isThere = std::ranges::any_of(now, [&](const Button& other) { return other.is(before); });
        if (!isThere) return false;  // he may have aimed at this one
    }
    return !button;
}

bool Sight::touched(Vec2 at, const Buttons& now) {
    const bool isKnown = knows(at, now);
    calmSince_ = time_;
    if (!isKnown) {
        const Button *button = under(now, at), *before = under(aMomentAgo(), at);
        const bool isNew = button && (!before || !button->is(*before));
        if (isNew && mayMeanPressed(at, button)) pressed_->time = time_;  // he has yet to see it
        if (pressesOn(at)) ++pressed_->times, pressed_->isDouble = true;
        return false;
    }
    const Button* button = under(now, at);
    const std::optional<Pressed> last = std::exchange(pressed_, {});
    if (!button || button->quick) return true;
    const bool again = last && time_ < last->time + kOn && button->is(last->button);
    pressed_ = {*button, at, time_, again ? last->times + 1 : 1};
    look() = now;  // what is marked below, so that the button waits
    for (Look& look : looks_)
        for (Button& before : look.buttons)
            if (button->is(before)) before.face = 0;
    look() = now;  // what he sees from here on
    return true;
}

void Sight::clicked(Vec2 at, const Buttons& before, const Buttons& now) {
    const Button *was = under(before, at), *button = under(now, at);
    if (!was || !button || button->is(*was)) return;
    if (pressed_ && button->standsFor(pressed_->button)) pressed_->button.face = button->face;
    for (Look& look : looks_)
        if (Button* seen = under(look.buttons, at); seen && seen->face != 0 && button->standsFor(*seen))
            seen->face = button->face;
}

}  // namespace qv
