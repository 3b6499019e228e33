#include "kit/FxPlayer.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace qv {

namespace {

using namespace fight;

std::string fileOf(const FxSprite& sprite) { return "skill/" + std::string(sprite.file); }

Vec2 point(Point p) { return {static_cast<float>(p.x), static_cast<float>(p.y)}; }

}  // namespace

FxPlayer::FxPlayer(FxPlan plan, const FxPlaces& places, FxPart part)
    : plan_(std::move(plan)),
      part_(part),
      field_(places.field),
      caster_(places.caster),
      targets_(places.targets.begin(), places.targets.end()),
      drawn_(plan_.sprites.size()) {
    std::erase_if(plan_.signals, [this](const FxSignal& signal) { return !plays(signal.group); });
    std::ranges::stable_sort(plan_.signals, {}, &FxSignal::at);
    const double begin = part == FxPart::Launched ? plan_.times.strikeAt : 0;
    for (const FxShown& shown : plan_.sprites)
        if (plays(shown.sprite->group)) length_ = std::max(length_, std::isfinite(shown.end) ? shown.end : shown.start);
    for (const FxSignal& signal : plan_.signals) length_ = std::max(length_, signal.at);
    run(
        seq(tween(
                std::max(0.0, length_ - begin),
                [this, begin](Node&, float share) { showAt(begin + share * (length_ - begin)); }),
            call([this] { clear(false); })));
}

bool FxPlayer::plays(FxGroup group) const {
    // What is struck inside the cast belongs to it: only a launch is planned anew.
    return part_ == FxPart::Whole || (part_ == FxPart::Launched) == (plan_.launched && group != FxGroup::Inline);
}

void FxPlayer::showAt(double seconds) {
    for (; told_ < plan_.signals.size() && plan_.signals[told_].at <= seconds; ++told_)
        if (onSignal_) onSignal_(plan_.signals[told_]);
    for (std::size_t i = 0; i < drawn_.size(); ++i) {
        const FxShown& shown = plan_.sprites[i];
        Drawn& drawn = drawn_[i];
        if (drawn.over || seconds < shown.start || !plays(shown.sprite->group)) continue;
        if (seconds >= shown.end) {
            if (Node* node = drawn.node.get()) node->remove();
            drawn.over = true;
            continue;
        }
        if (!drawn.node) make(i);
        if (drawn.node) pose(drawn, shown, seconds);
    }
}

void FxPlayer::clear(bool all) {
    for (std::size_t i = 0; i < drawn_.size(); ++i) {
        Node* node = drawn_[i].node.get();
        if (node && (all || std::isfinite(plan_.sprites[i].end))) node->remove();
    }
    if (Node* node = holder_.get()) node->remove();
    remove();
}

Node* FxPlayer::bearer(const FxShown& shown) {
    switch (shown.sprite->on) {
        case FxSprite::Holder:
            return holder();
        case FxSprite::Caster:
            return caster_.get();
        case FxSprite::Target:
            return shown.target >= 0 && static_cast<std::size_t>(shown.target) < targets_.size()
                       ? targets_[static_cast<std::size_t>(shown.target)].get()
                       : nullptr;
        case FxSprite::Sprite:
            return drawn_[static_cast<std::size_t>(shown.parent)].node.get();
        default:
            return field_.get();
    }
}

// The node before the caster, in which everything looks towards the enemy.
Node* FxPlayer::holder() {
    Node* const caster = caster_.get();
    if (holder_ || !caster) return holder_.get();
    Node* const made = caster->add<Node>();
    made->setSize(caster->size());
    made->setAnchor({0.5f, 0.5f});
    made->setPosition({caster->size().w / 2, caster->size().h / 2});
    made->setScale(static_cast<float>(plan_.holderX), static_cast<float>(plan_.holderY));
    made->setZ(static_cast<float>(plan_.holderZ));
    holder_ = made;
    return made;
}

void FxPlayer::make(std::size_t place) {
    const FxShown& shown = plan_.sprites[place];
    const FxSprite& what = *shown.sprite;
    Drawn& drawn = drawn_[place];
    Node* const parent = bearer(shown);
    if (!parent) {
        drawn.over = true;  // whoever carried it is gone
        return;
    }
    if (what.play == FxSprite::Node) {
        drawn.node = parent->add<Node>();
        drawn.node.get()->setSize({static_cast<float>(shown.width), static_cast<float>(shown.height)});
    } else {
        if (what.play == FxSprite::Still) {
            drawn.sprite = parent->add<Sprite>(fileOf(what));
        } else {
            drawn.frames = FrameList(fileOf(what) + ".plist");
            if (what.firstFrame > 0) drawn.frames = drawn.frames.part(what.firstFrame, what.lastFrame);
            drawn.sprite = parent->add<Sprite>();
        }
        drawn.node = drawn.sprite;
        drawn.sprite->passOpacity(true);
    }
    Node& node = *drawn.node.get();
    node.setAnchor({static_cast<float>(what.anchorX), static_cast<float>(what.anchorY)});
    node.setZ(static_cast<float>(shown.z));
}

void FxPlayer::pose(const Drawn& drawn, const FxShown& shown, double now) const {
    Node& node = *drawn.node.get();
    const FxSprite& what = *shown.sprite;
    if (!drawn.frames.empty() && shown.frame > 0) {
        const auto count = drawn.frames.size();
        const auto passed = static_cast<std::size_t>((now - shown.start) / shown.frame);
        const bool ended = what.play == FxSprite::Once && passed >= count * static_cast<std::size_t>(what.passes);
        const FrameRef& frame = drawn.frames.at(ended ? count - 1 : passed % count);
        if (drawn.sprite->frame() != frame) drawn.sprite->setFrame(frame);
    }

    double fx = shown.from.x, fy = shown.from.y, scaleX = shown.scaleX, scaleY = shown.scaleY;
    double opacity = shown.opacity, degrees = shown.degrees;
    for (const FxChange& change : shown.changes) {
        if (now < change.at) continue;
        const double share = change.seconds > 0 ? std::min(1.0, (now - change.at) / change.seconds) : 1;
        const auto towards = [share](double& value, double goal) { value += (goal - value) * share; };
        switch (change.kind) {
            case FxChange::Fly:
                towards(fx, shown.to.x), towards(fy, shown.to.y);
                break;
            case FxChange::Fade:
                towards(opacity, change.value);
                break;
            case FxChange::Grow:
                towards(scaleX, std::copysign(change.value, scaleX)), towards(scaleY, change.value);
                break;
            case FxChange::Turn:
                towards(degrees, change.value);
                break;
        }
    }
    Vec2 at = point({fx, fy});
    if (shown.parent >= 0 && plan_.sprites[static_cast<std::size_t>(shown.parent)].sprite->play != FxSprite::Node) {
        const Size picture = node.parent()->size();
        at = {at.x + static_cast<float>(what.from.fx) * picture.w, at.y + static_cast<float>(what.from.fy) * picture.h};
    }
    node.setPosition(at);
    node.setScale(static_cast<float>(scaleX), static_cast<float>(scaleY));
    node.setRotation(static_cast<float>(degrees));
    node.setOpacity(static_cast<int>(std::lround(std::clamp(opacity, 0.0, 1.0) * 255)));
}

FxPlayer* previewSkill(Node& view, int skill, double speed) {
    constexpr int kOfAllOthers = 3040;
    static Random dice(7);  // decoration: no rule depends on it
    const auto framesOf = [](std::string_view sheet) {
        return static_cast<int>(FrameList("skill/" + std::string(sheet) + ".plist").size());
    };
    FxPlan plan = planPreview(
        skill > 0 ? skill : kOfAllOthers, {.width = view.size().w,
                                           .height = view.size().h,
                                           .sky = Stage::get().view().h,
                                           .speed = speed,
                                           .chance = [](int n) { return dice.randNumber(n); },
                                           .framesOf = framesOf});
    return plan.sprites.empty() ? nullptr : view.add<FxPlayer>(std::move(plan), FxPlaces{nullptr, &view});
}

}  // namespace qv
