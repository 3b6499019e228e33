#include "engine/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/Painter.h"

namespace qv {

namespace {

constexpr float kClear = 10;                        // a movement this long is meant, not a trembling finger
constexpr float kMostZoomStep = 0.3f;               // for each movement of a finger
constexpr float kFrames = 60;                       // a second
constexpr float kWheelZoom = 1.1f, kWheelWay = 90;  // for each notch

float share(double seconds, float perSecond) { return 1 - std::exp(-static_cast<float>(seconds) * perSecond); }

}  // namespace

// Runs as an action, so that it stands still while the view sleeps.
class ScrollView::Glide : public Action::Step {
public:
    double advance(Node& view, double seconds) override {
        return static_cast<ScrollView&>(view).glide(seconds) ? -1 : 0;
    }
    double length() const override { return std::numeric_limits<double>::infinity(); }
    std::unique_ptr<Step> clone() const override { return std::make_unique<Glide>(); }
};

ScrollView::ScrollView(Size view, Way way) : inner_(add<Node>()), way_(way) {
    setSize(view);
    inner_->setPosition({0, view.h});
    handler_ = onTouch(
        {.began = [this](const Touch& touch) { return began(touch); },
         .moved = [this](const Touch& touch) { moved(touch); },
         .ended = [this](const Touch& touch) { ended(touch); }});
}

void ScrollView::setInnerSize(Size inner, bool toTop) {
    if (toTop) halt();
    const Vec2 top = toTop ? Vec2{0, size().h} : offset() + Vec2{0, inner_->size().h * zoom()};
    inner_->setSize(inner);
    place(kept(top - Vec2{0, inner.h * zoom()}));
}

void ScrollView::setViewSize(Size view) {
    const float fromTop = offset().y - size().h;
    setSize(view);
    place(kept({offset().x, fromTop + view.h}));
}

void ScrollView::setDragging(bool on) {
    draggable_ = on;
    if (!on) onExit();
}

bool ScrollView::dragged() const {
    if (hold_ == Hold::Drags || hold_ == Hold::GaveUp) return true;
    const ScrollView* outer = around(*this);
    return outer && outer->dragged();
}

bool ScrollView::gliding() const { return fingers_.empty() && !wheeled_ && speed_.length() > slowest_ * kFrames; }

void ScrollView::setGlide(float rate, float slowest) {
    rate_ = rate;
    slowest_ = slowest;
}

Rect ScrollView::range() const {
    const float spareX = size().w - inner_->size().w * zoom(), spareY = size().h - inner_->size().h * zoom();
    return {std::min(spareX, 0.0f), spareY, std::max(-spareX, 0.0f), std::max(-spareY, 0.0f)};
}

Vec2 ScrollView::kept(Vec2 offset) const {
    const Rect all = range();
    return {std::clamp(offset.x, all.x, all.x + all.w), std::clamp(offset.y, all.y, all.y + all.h)};
}

void ScrollView::place(Vec2 offset) {
    inner_->setPosition(offset);
    scrolled();
}

void ScrollView::setOffset(Vec2 wanted, double seconds) {
    halt();
    if (seconds <= 0) return place(kept(wanted));
    motion_ = run(tween(
        seconds, [this, from = offset(), to = kept(wanted)](Node&, float t) { place(kept(from + (to - from) * t)); }));
}

void ScrollView::jumpToPercent(Vec2 percent) {
    const Rect all = range();
    setOffset({all.x + all.w * (1 - percent.x / 100), all.y + all.h * percent.y / 100});
}

void ScrollView::setZoomRange(float least, float most) {
    leastZoom_ = least;
    mostZoom_ = std::max(least, most);
    setZoom(zoom(), {size().w / 2, size().h / 2});
}

void ScrollView::setZoom(float wanted, Vec2 keep) {
    const float before = zoom(), now = std::clamp(wanted, leastZoom_, mostZoom_);
    if (now == before) return;
    inner_->setScale(now);
    place(kept(keep - (keep - offset()) * (now / before)));
}

bool ScrollView::cuts(Vec2 screen) const { return !Rect{0, 0, size().w, size().h}.contains(fromScreen(screen)); }

void ScrollView::beforeChildren(Painter& painter) { painter.clipTo(world().box({0, 0, size().w, size().h})); }

void ScrollView::afterChildren(Painter& painter) { painter.endClip(); }

void ScrollView::onExit() {
    fingers_.clear();
    hold_ = Hold::None;
}

void ScrollView::halt() {
    stop(motion_);
    motion_ = 0;
    speed_ = sinceFrame_ = {};
}

ScrollView* ScrollView::around(const Node& inner) {
    for (Node* node = inner.parent(); node; node = node->parent())
        if (auto* view = dynamic_cast<ScrollView*>(node); view && view->draggable_) return view;
    return nullptr;
}

bool ScrollView::holds(int finger) const {
    return std::any_of(fingers_.begin(), fingers_.end(), [finger](const Finger& f) { return f.id == finger; });
}

Vec2 ScrollView::free(Vec2 movement) const {
    const Rect all = range();
    return {way_ != Way::Vertical && all.w > 0 ? movement.x : 0, way_ != Way::Horizontal && all.h > 0 ? movement.y : 0};
}

bool ScrollView::began(const Touch& touch) {
    const Vec2 at = fromScreen(touch.at);
    if (!draggable_ || !Rect{0, 0, size().w, size().h}.contains(at)) return false;
    setSwallow(handler_, swallows_ && !around(*this));  // the outer one must see the movement too
    if (fingers_.size() >= (leastZoom_ < mostZoom_ ? 2 : 1)) return true;
    halt();
    fingers_.push_back({touch.finger, at, at});
    if (hold_ == Hold::None) hold_ = Hold::Waits;
    pinchDistance_ = 0;
    return true;
}

void ScrollView::moved(const Touch& touch) {
    const auto finger =
        std::find_if(fingers_.begin(), fingers_.end(), [&](const Finger& f) { return f.id == touch.finger; });
    if (finger == fingers_.end() || hold_ == Hold::GaveUp) return;
    const Vec2 before = finger->at;
    finger->at = fromScreen(touch.at);
    if (fingers_.size() == 2)
        return pinch((before + (finger == fingers_.begin() ? fingers_[1] : fingers_[0]).at) * 0.5f);
    if (hold_ == Hold::Drags) return drag(finger->at - before);
    if (!decide(*finger)) return;
    hold_ = Hold::Drags;
    const Vec2 way = free(finger->at - finger->start);
    drag(way * (1 - kClear / way.length()));  // no jump by the length that it took to decide
}

// Whether the finger's movement is meant for this view.
bool ScrollView::decide(const Finger& finger) {
    const Vec2 way = finger.at - finger.start, own = free(way);
    if (own.length() < kClear) return false;
    std::vector<ScrollView*> outer;
    for (ScrollView* view = around(*this); view; view = around(*view))
        if (view->holds(finger.id)) outer.push_back(view);
    for (const ScrollView* view : outer) {
        if (view->hold_ == Hold::Drags || view->free(way - own).length() > own.length()) {
            hold_ = Hold::GaveUp;
            return false;
        }
    }
    for (ScrollView* view : outer) view->hold_ = Hold::GaveUp;
    return true;
}

void ScrollView::drag(Vec2 movement) {
    if (motion_ == 0) motion_ = run(Action(std::make_unique<Glide>()));
    movement = free(movement);
    const Vec2 wanted = offset() + movement, inside = kept(wanted);
    sinceFrame_ = sinceFrame_ + movement;
    if (!bounces_) return place(inside);
    constexpr float kResistance = 0.5f;  // beyond the edge the contents follow only half way
    if (wanted.x != inside.x) movement.x *= kResistance;
    if (wanted.y != inside.y) movement.y *= kResistance;
    place(offset() + movement);
}

void ScrollView::pinch(Vec2 middleBefore) {
    const Vec2 middle = (fingers_[0].at + fingers_[1].at) * 0.5f;
    const float distance = (fingers_[0].at - fingers_[1].at).length();
    hold_ = Hold::Drags;
    if (pinchDistance_ == 0) {
        if (distance < 1) return;  // both on one spot tell nothing yet
        pinchDistance_ = distance;
        pinchZoom_ = zoom();
    }
    const float wanted = pinchZoom_ * distance / pinchDistance_;
    setZoom(std::clamp(wanted, zoom() - kMostZoomStep, zoom() + kMostZoomStep), middleBefore);
    place(kept(offset() + free(middle - middleBefore)));
}

void ScrollView::ended(const Touch& touch) {
    if (std::erase_if(fingers_, [&](const Finger& f) { return f.id == touch.finger; }) == 0) return;
    pinchDistance_ = 0;
    if (!fingers_.empty()) return;  // the other finger goes on dragging
    hold_ = Hold::None;
    wheeled_ = false;
    startGlide();
}

void ScrollView::startGlide() {
    if (motion_ == 0) motion_ = run(Action(std::make_unique<Glide>()));
}

bool ScrollView::turnWheel(Vec2 screen, float notches) {
    const bool sideways = way_ == Way::Horizontal;
    if (!draggable_ || (sideways && around(*this))) return false;
    if (!fingers_.empty()) return true;
    if (leastZoom_ < mostZoom_) {
        setZoom(zoom() * std::pow(kWheelZoom, notches), fromScreen(screen));
        return true;
    }
    const float speed = kWheelWay * notches * kFrames * (1 - rate_);  // glides that far
    wheeled_ = true;
    speed_ = speed_ + free(sideways ? Vec2{speed, 0} : Vec2{0, -speed});
    startGlide();
    return true;
}

bool ScrollView::glide(double seconds) {
    if (seconds <= 0) return true;
    const float time = static_cast<float>(seconds);
    if (!fingers_.empty()) {
        speed_ = speed_ + (sinceFrame_ * (1 / time) - speed_) * share(seconds, 25);
        sinceFrame_ = {};
        return true;
    }

    Vec2 now = offset() + speed_ * time;
    const Vec2 edge = kept(now);
    if (!bounces_) now = edge;
    const auto settle = [&](float& place, float inside, float& speed) {
        speed *= std::pow(rate_, time * kFrames);
        if (place != inside) {
            speed *= 1 - share(seconds, 20);
            place += (inside - place) * share(seconds, 12);
        }
        const bool rests = std::abs(speed) < slowest_ * kFrames && std::abs(place - inside) < 0.5f;
        if (rests) place = inside;
        return rests;
    };
    const bool restsX = settle(now.x, edge.x, speed_.x), restsY = settle(now.y, edge.y, speed_.y);
    if (now != offset()) place(now);
    if (!restsX || !restsY) return true;
    motion_ = 0;
    return false;
}

}  // namespace qv
