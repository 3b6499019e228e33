#include "engine/Node.h"

#include <algorithm>
#include <numbers>
#include <utility>

#include "base/Guard.h"
#include "engine/NodeDoing.h"
#include "engine/Painter.h"
#include "engine/Stage.h"

namespace qv {

namespace {

int lastHandler = 0;

float radians(float degrees) { return degrees * std::numbers::pi_v<float> / 180; }

}  // namespace

Node::Node() = default;
Node::~Node() = default;

void Node::adopt(std::unique_ptr<Node> child) {
    Node& added = *child;
    added.parent_ = this;
    if (!children_.empty() && children_.back()->z_ > added.z_) unsorted_ = true;
    children_.push_back(std::move(child));
    if (running_ && !added.asleep_) added.wake(*stage_);
}

std::unique_ptr<Node> Node::detach() {
    running_ ? rest() : leave();  // whose hooks may remove this node, or one above it
    if (!parent_ || removed_) return nullptr;
    auto& siblings = parent_->children_;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& n) { return n.get() == this; });
    parent_ = nullptr;
    if (place == siblings.end()) return nullptr;
    std::unique_ptr<Node> self = std::move(*place);
    siblings.erase(place);
    return self;
}

void Node::remove() {
    if (removed_) return;
    std::unique_ptr<Node> self = detach();
    if (!removed_) retire();
    if (Stage* stage = Stage::find(); stage && self) stage->keepUntilBuried(std::move(self));
}

void Node::removeChildren() {
    while (!removed_ && !children_.empty()) children_.back()->remove();
}

Scope& Node::scope() {
    if (!scope_) {
        scope_ = std::make_unique<Scope>();
        scope_->setShown(running_);
        if (removed_) scope_->end();
    }
    return *scope_;
}

void Node::retire() {
    removed_ = true;
    if (scope_) scope_->end();
    endLife();
    if (doing_) {
        doing_->runs.clear();
        doing_->handlers.clear();
    }
    guarded("a removed node", [this] { onRemoved(); });
    for (std::size_t i = 0; i < children_.size(); ++i)
        if (!children_[i]->removed_) children_[i]->retire();
}

void Node::setAsleep(bool asleep) {
    if (asleep_ == asleep) return;
    if (asleep && running_) rest();
    asleep_ = asleep;
    if (!asleep && parent_ && parent_->running_) wake(*parent_->stage_);
}

void Node::wake(Stage& stage) {
    running_ = true;
    stage_ = &stage;
    stage.news_ = true;
    const Node* const root = stage.root_.get();  // holds the scene, and that its pages and windows
    if (parent_ && (parent_ == root || parent_->parent_ == root)) stage.newScene_ = true;
    if (doing_ && !doing_->runs.empty()) stage.list(*this);
    if (scope_) scope_->setShown(true);
    guarded("a node's entry", [this] { onEnter(); });
    const std::vector<Weak<Node>> present = [this] {
        std::vector<Weak<Node>> nodes;
        nodes.reserve(children_.size());
        for (const auto& child : children_) nodes.emplace_back(child.get());
        return nodes;
    }();
    for (const auto& entry : present) {  // an entry hook may add, remove or put to sleep
        Node* child = entry.get();
        if (running_ && child && child->parent_ == this && !child->running_ && !child->asleep_) child->wake(stage);
    }
}

void Node::rest() {
    running_ = false;  // first, so that what the children's hooks add here does not wake
    leaving_ = true;
    leave();
}

// Once, also when a child's hook removes this node meanwhile: then from within its removal.
void Node::leave() {
    for (std::size_t i = leaving_ ? children_.size() : 0; i-- > 0;)
        if (i < children_.size() && children_[i]->running_) children_[i]->rest();
    if (!std::exchange(leaving_, false)) return;
    if (scope_) scope_->setShown(false);
    guarded("a node's exit", [this] { onExit(); });
    stage_ = nullptr;
}

Node* Node::child(std::string_view name) const {
    for (const auto& child : children_)
        if (child->name_ == name) return child.get();
    return nullptr;
}

void Node::sortChildren() {
    if (!unsorted_) return;
    std::stable_sort(children_.begin(), children_.end(), [](const auto& a, const auto& b) { return a->z_ < b->z_; });
    unsorted_ = false;
}

void Node::setPosition(Vec2 position) {
    position_ = position;
    stale_ = true;
}

void Node::setAnchor(Vec2 anchor) {
    anchor_ = anchor;
    stale_ = true;
}

void Node::setSize(Size size) {
    size_ = size;
    stale_ = true;
}

void Node::setScale(float x, float y) {
    scale_ = {x, y};
    stale_ = true;
}

void Node::setRotation(float clockwise) {
    rotation_ = clockwise;
    stale_ = true;
}

void Node::setSkew(float x, float y) {
    skew_ = {x, y};
    stale_ = true;
}

void Node::setZ(float z) {
    if (z_ == z) return;
    z_ = z;
    if (parent_) parent_->unsorted_ = true;
}

void Node::setOpacity(int opacity) { opacity_ = static_cast<std::uint8_t>(std::clamp(opacity, 0, 255)); }
void Node::passOpacity(bool passes) { passesOpacity_ = passes; }

Colour Node::shownColour() const {
    Colour shown = colour_;
    shown.a = static_cast<std::uint8_t>((shown.a * shownOpacity_ + 127) / 255);
    return shown;
}

bool Node::isPartOf(const Node& whole) const {
    const Node* node = this;
    while (node && node != &whole) node = node->parent_;
    return node != nullptr;
}

bool Node::shown() const {
    for (const Node* node = this; node; node = node->parent_)
        if (!node->visible_ || node->asleep_ || node->removed_) return false;
    return true;
}

const Transform& Node::local() const {
    if (!stale_) return local_;
    const Vec2 centre{anchor_.x * size_.w, anchor_.y * size_.h};
    Transform t{scale_.x, 0, 0, scale_.y, 0, 0};
    if (skew_ != Vec2{}) t = t.then({1, std::tan(radians(skew_.y)), std::tan(radians(skew_.x)), 1, 0, 0});
    if (rotation_ != 0) {
        const float sine = std::sin(radians(-rotation_)), cosine = std::cos(radians(-rotation_));
        t = t.then({cosine, sine, -sine, cosine, 0, 0});
    }
    const Vec2 moved = t.apply(centre);
    t.tx = position_.x - moved.x;
    t.ty = position_.y - moved.y;
    local_ = t;
    stale_ = false;
    return local_;
}

Transform Node::toWorld() const {
    Transform t = local();
    for (const Node* node = parent_; node; node = node->parent_) t = t.then(node->local());
    return t;
}

Rect Node::box() const { return local().box({0, 0, size_.w, size_.h}); }
Vec2 Node::toScreen(Vec2 own) const { return toWorld().apply(own); }
Vec2 Node::fromScreen(Vec2 screen) const { return toWorld().inverse().apply(screen); }
Rect Node::screenBox() const { return toWorld().box({0, 0, size_.w, size_.h}); }

Rect Node::openBox() const {
    const Rect box = screenBox();
    Vec2 from{box.x, box.y}, to{box.x + box.w, box.y + box.h};
    for (const Node* above = parent_; above; above = above->parent_) {
        if (above->cuts(from) || above->cuts(to)) {
            const Rect view = above->screenBox();
            from = {std::max(from.x, view.x), std::max(from.y, view.y)};
            to = {std::min(to.x, view.x + view.w), std::min(to.y, view.y + view.h)};
        }
        if (from.x >= to.x || from.y >= to.y || above->cuts((from + to) * 0.5f)) return {};
    }
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

void Node::paint(Painter& painter, const Transform& parent, float opacity) {
    if (!visible_ || asleep_) return;
    world_ = local().then(parent);
    const float own = opacity * static_cast<float>(opacity_);
    shownOpacity_ = static_cast<std::uint8_t>(own + 0.5f);
    const float passed = passesOpacity_ ? own / 255 : 1;
    sortChildren();
    beforeChildren(painter);
    std::size_t i = 0;
    for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->paint(painter, world_, passed);
    program_ == Program::Light ? drawOutlined(painter) : draw(painter);
    for (; i < children_.size(); ++i) children_[i]->paint(painter, world_, passed);
    afterChildren(painter);
}

void Node::setOutline(const Outline& outline) { outline_ = std::make_unique<Outline>(outline); }

// The picture's shape all around its place, then the picture.
void Node::drawOutlined(Painter& painter) {
    constexpr float kSlant = 0.7f;
    constexpr Vec2 kAround[] = {
        {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {kSlant, kSlant}, {kSlant, -kSlant}, {-kSlant, kSlant}, {-kSlant, -kSlant}};
    static constexpr Outline kUsual;
    const Outline& outline = outline_ ? *outline_ : kUsual;
    const Transform place = world_;
    const Colour own = colour_;
    const auto drawAs = [&](Program program, Colour colour) {
        program_ = program;
        colour_ = colour;
        draw(painter);
    };
    for (const Vec2 way : kAround) {
        world_.tx = place.tx + way.x * outline.width;
        world_.ty = place.ty + way.y * outline.width;
        drawAs(Program::Shape, outline.colour);
    }
    world_ = place;
    drawAs(outline.inside ? Program::Shape : Program::Normal, outline.inside.value_or(own));
    program_ = Program::Light;
    colour_ = own;
}

Node::Doing& Node::doing() {
    if (!doing_) doing_ = std::make_unique<Doing>();
    return *doing_;
}

int Node::run(Action action) {
    if (removed_ || !action) return 0;
    doing().runs.push_back({++Doing::lastRun, std::make_shared<Action>(std::move(action))});
    if (running_) stage_->list(*this);
    return Doing::lastRun;
}

void Node::stop(int action) {
    if (doing_) std::erase_if(doing_->runs, [action](const Doing::Run& run) { return run.id == action; });
}

void Node::stopActions() {
    if (doing_) doing_->runs.clear();
}

bool Node::acting() const { return doing_ && !doing_->runs.empty(); }

double Node::pace() const {
    double pace = pace_;
    for (const Node* above = parent_; above; above = above->parent_) pace *= above->pace_;
    return pace;
}

int Node::onTouch(TouchHandler handler) {
    if (removed_) return 0;
    doing().handlers.push_back({++lastHandler, std::make_shared<TouchHandler>(std::move(handler))});
    return lastHandler;
}

void Node::setSwallow(int handler, bool swallow) {
    if (!doing_) return;
    for (auto& entry : doing_->handlers)
        if (entry.id == handler) entry.handler->swallow = swallow;
}

}  // namespace qv
