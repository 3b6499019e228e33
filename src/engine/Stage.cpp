#include "engine/Stage.h"

#include <algorithm>
#include <utility>

#include "base/Guard.h"
#include "engine/NodeDoing.h"

namespace qv {

Stage::Stage(Size view) : view_(view), offered_(view), root_(std::make_unique<Node>()) {
    root_->setSize(view);
    root_->wake(*this);
}

Stage::~Stage() {
    root_->rest();
    root_->retire();
    bury();
    root_.reset();
    bury();
}

void Stage::takeShape() {
    view_ = offered_;
    root_->setSize(view_);
}

void Stage::list(Node& node) {
    if (node.doing_->listed) return;
    node.doing_->listed = true;
    arriving_.emplace_back(&node);
}

void Stage::advance(double seconds) {
    constexpr double kSlowest = 0.1;  // what a stall swallowed is not played back in a rush
    if (Sight::Buttons* seen = sight_.pass(seconds)) list(*seen);
    seconds = std::clamp(seconds, 0.0, kSlowest);
    acting_.insert(acting_.end(), arriving_.begin(), arriving_.end());
    arriving_.clear();

    std::size_t kept = 0;
    for (std::size_t i = 0; i < acting_.size(); ++i) {
        const Weak<Node> entry = acting_[i];
        Node* node = entry.get();
        if (!node) continue;
        if (!node->running_ || node->doing_->runs.empty()) {
            node->doing_->listed = false;
            continue;
        }
        advance(*node, seconds * node->pace());
        acting_[kept++] = entry;
    }
    acting_.resize(kept);
}

void Stage::advance(Node& node, double seconds) {
    const Weak<Node> alive(&node);
    auto& runs = node.doing_->runs;     // in the order of their numbers; changes under our hands
    const int newest = runs.back().id;  // what starts meanwhile starts next frame
    for (int last = 0; alive && node.running_;) {
        const auto now = std::find_if(runs.begin(), runs.end(), [last](auto& run) { return run.id > last; });
        if (now == runs.end() || now->id > newest) return;
        last = now->id;
        if (last <= paused_) continue;
        const bool first = !std::exchange(now->begun, true);
        const std::shared_ptr<Action> action = now->action;
        bool over = true;
        guarded("an action", [&] {
            if (first) action->begin(node);
            over = action->advance(node, first ? 0 : seconds) >= 0;
        });
        if (over && alive) node.stop(last);
    }
}

void Stage::paint(Painter& painter) { root_->paint(painter, {}, 1); }

void Stage::keepUntilBuried(std::unique_ptr<Node> node) { removed_.push_back(std::move(node)); }

void Stage::bury() {
    while (!removed_.empty()) {
        const auto dead = std::move(removed_);
        removed_.clear();  // a destructor may remove more
    }
}

void Stage::walk(Node& node, std::optional<Vec2> at, const auto& each) {
    if (!node.visible_ || node.asleep_ || (at && node.cuts(*at))) return;
    node.sortChildren();
    const auto& children = node.children_;
    std::size_t i = children.size();
    for (; i > 0 && children[i - 1]->z_ >= 0; --i) walk(*children[i - 1], at, each);
    if (node.doing_)
        for (const auto& handler : node.doing_->handlers) each(node, handler);
    for (; i > 0; --i) walk(*children[i - 1], at, each);
}

std::vector<Stage::Claim> Stage::claims(Vec2 at) {
    std::vector<Claim> order;
    walk(*root_, at, [&order](Node& node, const auto& handler) {
        order.push_back({&node, handler.id, handler.handler});
    });
    return order;
}

bool Stage::stands(const Claim& claim) {
    const Node* node = claim.node.get();
    if (!node || !node->running_) return false;
    const auto& handlers = node->doing_->handlers;
    return std::any_of(handlers.begin(), handlers.end(), [&](const auto& handler) { return handler.id == claim.id; });
}

void Stage::list(Sight::Buttons& buttons) {
    walk(*root_, {}, [&buttons](const Node& node, const auto& entry) {
        const TouchHandler& handler = *entry.handler;
        const bool glass = handler.quick && !handler.swallow;  // what lies under it counts
        if (!handler.button || glass) return;
        if (const Rect open = node.openBox(); open.w > 0) buttons.emplace_back(node, open, handler.quick);
    });
}

Sight::Buttons Stage::buttons() {
    Sight::Buttons buttons;
    list(buttons);
    return buttons;
}

void Stage::touchBegan(int finger, Vec2 at) {
    touchCancelled(finger);
    const std::vector<Claim> order = claims(at);
    Held& held = held_[finger];
    held.seen = buttons();
    held.touch = {finger, at, at, at, sight_.touched(at, held.seen)};
    const Touch touch = held.touch;
    std::vector<Claim> claims;
    for (const Claim& candidate : order) {
        if (!stands(candidate) || !candidate.node.get()->shown()) continue;
        bool claimed = false;
        guarded("a touch", [&] { claimed = !candidate.handler->began || candidate.handler->began(touch); });
        if (!claimed) continue;
        claims.push_back(candidate);
        if (candidate.handler->swallow) break;
    }
    if (const auto now = held_.find(finger); now != held_.end()) now->second.claims = std::move(claims);
}

void Stage::tell(const Held& held, std::function<void(const Touch&)> TouchHandler::*part) {
    const std::vector<Claim> claims = held.claims;
    const Touch touch = held.touch;
    for (const Claim& claim : claims) {
        if (!stands(claim)) continue;
        const auto& told = (*claim.handler).*part;
        const auto& callback = told || part != &TouchHandler::cancelled ? told : claim.handler->ended;
        if (callback) guarded("a touch", [&] { callback(touch); });
    }
}

// A page that is drawn anew while he presses has put the same button under his finger: that one gets his touch.
void Stage::takeOver(Held& held, const Sight::Buttons& now) {
    const Vec2 at = held.touch.start;
    const auto isGone = [](const Claim& claim) { return claim.handler->button && !stands(claim); };
    const auto isThere = [at](const Sight::Button& button) { return button.box.contains(at); };
    const auto before = std::ranges::find_if(held.seen, isThere);
    const auto button = std::ranges::find_if(now, isThere);
    if (std::ranges::none_of(held.claims, isGone) || before == held.seen.end() || button == now.end()) return;
    if (!button->is(*before)) return;
    auto place = held.claims.begin();  // before the list that they lie in, which knows whether he has drawn it
    for (const Claim& candidate : claims(at)) {
        if (!stands(candidate)) continue;
        const TouchHandler& handler = *candidate.handler;
        bool claimed = false;
        if (handler.button) guarded("a touch", [&] { claimed = handler.began(held.touch); });
        if (claimed) place = held.claims.insert(place, candidate) + 1;
        const bool covers = claimed || (!handler.button && candidate.node.get()->screenBox().contains(at));
        if (handler.swallow && covers) return;
    }
}

void Stage::touchMoved(int finger, Vec2 at) {
    const auto held = held_.find(finger);
    if (held == held_.end()) return;
    held->second.touch.before = held->second.touch.at;
    held->second.touch.at = at;
    tell(held->second, &TouchHandler::moved);
}

void Stage::touchEnded(int finger, Vec2 at) {
    auto held = held_.extract(finger);
    if (held.empty()) return;
    Touch& touch = held.mapped().touch;
    touch.before = touch.at;
    touch.at = at;
    if (!touch.isNear()) return sight_.dragged(), tell(held.mapped(), &TouchHandler::ended);
    touch.seen = touch.seen && sight_.released();
    if (!touch.seen) return tell(held.mapped(), &TouchHandler::cancelled);
    const Sight::Buttons before = buttons();
    takeOver(held.mapped(), before);
    tell(held.mapped(), &TouchHandler::ended);
    sight_.clicked(touch.start, before, buttons());
}

void Stage::touchCancelled(int finger) {
    const auto held = held_.extract(finger);
    if (!held.empty()) tell(held.mapped(), &TouchHandler::cancelled);
}

void Stage::wheelTurned(Vec2 at, float notches) {
    const std::vector<Claim> order = claims(at);
    for (const Claim& candidate : order) {
        const Node& touched = *candidate.node.get();
        if (!touched.screenBox().contains(at)) continue;
        for (Node* node = candidate.node.get(); node; node = node->parent())
            if (node->turnWheel(at, notches)) return;
        if (candidate.handler->swallow) return;
    }
}

const std::vector<const Node*>& Stage::takers(Vec2 at) {
    takers_.clear();
    walk(*root_, at, [this](const Node& node, const auto& entry) {
        if (entry.handler->swallow) takers_.push_back(&node);
    });
    return takers_;
}

void Stage::pauseAll() { paused_ = Node::Doing::lastRun; }
void Stage::resumeAll() { paused_ = 0; }

}  // namespace qv
