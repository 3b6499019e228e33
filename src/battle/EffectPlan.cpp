#include "battle/EffectPlan.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "battle/Battle.h"

namespace qv::fight {

namespace {

constexpr double kAcross = 0.57735026918962573;  // of its height: falls come at 60 degrees

// What positions are measured in.
struct Frame {
    Point origin;
    double width = 0, height = 0;
};

class Planner {
public:
    Planner(const FxCast& cast, const FxScene& scene, const BattleArt& art)
        : cast_(cast), scene_(scene), art_(art), onRight_(scene.caster.centre.x > scene.enemy.centre.x) {}

    FxPlan plan() {
        if (cast_.targets) struck_ = struckTargets(scene_.targets);
        plan_.times = effectTimes(cast_, art_, struck_.empty() ? 0 : struck_.back() + 1);
        plan_.holderY = cast_.holderScale * sizeFactor(cast_.holderMost);
        plan_.holderX = onRight_ ? -plan_.holderY : plan_.holderY;
        plan_.launched = cast_.launched;
        if (cast_.holderAtFoot) plan_.holderZ = scene_.caster.centre.y - scene_.caster.height / 2;

        release_ = plan_.times.releaseAt;
        show(FxGroup::Inline, -1, release_);
        strike_ = cast_.targets ? moment(*cast_.targets, release_, -1) : release_;
        launch_ = cast_.inlined ? strike_ : release_;
        show(FxGroup::Launched, -1, launch_);
        for (const int target : struck_) show(FxGroup::Target, target, beginAt(target));
        addGlow();

        if (cast_.dark)
            plan_.signals.push_back({FxSignal::Darken, FxGroup::Inline, cast_.begin == FxCast::None ? 0 : kDarkAfter});
        for (const FxCue& cue : cast_.sounds) signal(cue, FxSignal::Sound);
        for (const FxCue& cue : cast_.shakes) signal(cue, FxSignal::Shake);
        if (cast_.light) signal(*cast_.light, FxSignal::Lighten);
        return std::move(plan_);
    }

private:
    double beginAt(int target) const { return strike_ + target * kBetweenTargets; }

    void addGlow() {
        const FxSprite* glow = beginEffect(cast_.begin);
        if (!glow) return;
        FxShown s{.sprite = glow, .end = kGlowFrame * art_.frameCount(glow->file), .frame = kGlowFrame};
        s.from = {scene_.caster.width / 2, scene_.caster.height / 2};
        s.scaleX = s.scaleY = glow->scaleX.value * sizeFactor(glow->mostScale);
        plan_.sprites.push_back(s);
    }

    void show(FxGroup group, int target, double begin) {
        const std::size_t first = plan_.sprites.size();
        for (const FxSprite& sprite : cast_.sprites) {
            if (sprite.group != group) continue;
            if (sprite.on != FxSprite::Sprite) {
                add(sprite, -1, target, begin);
                continue;
            }
            for (std::size_t i = first, known = plan_.sprites.size(); i < known; ++i)
                if (plan_.sprites[i].sprite->layer == sprite.parent)
                    add(sprite, static_cast<int>(i), target, plan_.sprites[i].start);
        }
        for (std::size_t i = first; i < plan_.sprites.size(); ++i) {  // a node goes with the last that it carries
            const FxShown& child = plan_.sprites[i];
            if (child.parent < 0 || parentOf(child).sprite->play != FxSprite::Node) continue;
            double& end = plan_.sprites[static_cast<std::size_t>(child.parent)].end;
            end = std::max(end, child.end);
        }
    }

    void add(const FxSprite& sprite, int parent, int target, double begin) {
        FxShown s{.sprite = &sprite, .parent = parent, .target = target};
        s.start = moment(sprite.start, begin, target, sprite.number);
        s.frame = sprite.delay * cast_.unit;
        place(s);
        scale(s);
        order(s);
        live(s);
        plan_.sprites.push_back(s);
    }

    // Moments of another layer are known; the others count from `begin`.
    double moment(const FxMoment& m, double begin, int target, int number = -1) const {
        double at = m.from == FxMoment::Start ? begin : 0;
        for (const FxShown& s : plan_.sprites) {
            if (m.from == FxMoment::Start || s.sprite->layer != m.layer || s.target != target) continue;
            if (m.from == FxMoment::End) at = std::max(at, s.end);
            if (m.from == FxMoment::Hit && (number < 0 || s.sprite->number == number)) at = std::max(at, s.hit);
        }
        return at + m.units * cast_.unit;
    }

    const FxShown& parentOf(const FxShown& s) const { return plan_.sprites[static_cast<std::size_t>(s.parent)]; }
    const FxBox& targetOf(const FxShown& s) const { return *scene_.targets[static_cast<std::size_t>(s.target)]; }

    double turned(const FxNumber& n, const FxShown& s) const {
        const bool right = n.turns == FxNumber::WithEnemy ? onRight_
                                                          : n.turns == FxNumber::WithTarget && s.target >= 0 &&
                                                                scene_.caster.centre.x > targetOf(s).centre.x;
        return (right ? -n.value : n.value) + n.plus;
    }

    // Effects grow with large casters, but only so far.
    double sizeFactor(double most) const { return std::min(std::clamp(scene_.aniScale, 1.0, 3.0), most); }

    static Frame around(Point centre, const FxBox& box) { return {centre, box.width, box.height}; }

    Frame frameOf(const FxShown& s) const {
        const FxBox& caster = scene_.caster;
        const double feet = caster.centre.y - caster.scale * caster.height / 2;
        switch (s.sprite->on) {
            case FxSprite::Holder:
            case FxSprite::Caster:
                return around({}, caster);
            case FxSprite::Centre:
                return around(caster.centre, caster);
            case FxSprite::Feet:
                return around({caster.centre.x, feet}, caster);
            case FxSprite::Reference:
                return around({caster.centre.x, feet + caster.scale * caster.height / scene_.aniScale / 2}, caster);
            case FxSprite::Enemy:
                return around(scene_.enemy.centre, scene_.enemy);
            case FxSprite::TargetPoint:
                return around(targetOf(s).centre, targetOf(s));
            case FxSprite::Target:
                return around({}, targetOf(s));
            case FxSprite::Sprite:
                break;
        }
        if (parentOf(s).sprite->play != FxSprite::Node) return {};  // a picture; only who draws it knows its size
        const Frame node = frameOf(parentOf(s));
        return {{}, node.width, node.height};
    }

    // Strikes that start from the caster reach as far as his enemy: the places of the table are for one who stands off.
    double reach(const FxShown& s) const {
        constexpr double kPast = 40;
        const FxSprite::On on = s.sprite->on;
        const bool onNode = on == FxSprite::Sprite && parentOf(s).sprite->on == FxSprite::Centre;
        if (on != FxSprite::Holder && on != FxSprite::Reference && !onNode) return 1;
        double farthest = 0;
        for (const FxSprite& sprite : cast_.sprites)
            if (sprite.on == on)
                farthest =
                    std::max(farthest, sprite.from.fx * scene_.caster.width + sprite.from.dx.value - middleOf(sprite));
        if (on == FxSprite::Holder) farthest *= plan_.holderY;
        if (onNode) farthest *= std::abs(parentOf(s).scaleX);
        const double away = distance(scene_.caster.centre, scene_.enemy.centre) + kPast;
        return farthest > away ? away / farthest : 1;
    }

    // Where the caster stands among what starts from him: the holder counts from its edge.
    double middleOf(const FxSprite& sprite) const {
        return sprite.on == FxSprite::Holder ? scene_.caster.width / 2 : 0;
    }

    Point at(const FxPlace& place, const Frame& frame, const FxShown& s) const {
        const double middle = middleOf(*s.sprite), ahead = place.fx * frame.width + turned(place.dx, s) - middle;
        return {frame.origin.x + middle + ahead * reach(s), frame.origin.y + place.fy * frame.height + place.dy};
    }

    void place(FxShown& s) const {
        const FxSprite& sprite = *s.sprite;
        const Frame frame = frameOf(s);
        const bool onField = sprite.on != FxSprite::Target && sprite.on != FxSprite::Sprite;
        const Frame goal = s.target >= 0 && onField ? around(targetOf(s).centre, targetOf(s)) : frame;
        if (sprite.to) s.to = at(*sprite.to, goal, s);
        if (sprite.play == FxSprite::Node) s.width = frame.width, s.height = frame.height;

        const double height = sprite.from.dy, across = onRight_ ? kAcross * height : -kAcross * height;
        switch (sprite.from.from) {
            case FxPlace::Box:
                s.from = at(sprite.from, frame, s);
                break;
            case FxPlace::Up:
                s.from = {s.to.x, s.to.y + height};
                break;
            case FxPlace::Fall:
                s.from = {s.to.x + across, s.to.y + height};
                break;
            case FxPlace::Air:
                s.from = {goal.origin.x + across, (sprite.to ? s.to.y : goal.origin.y) + height};
                break;
            case FxPlace::Caster: {
                const FxBox& target = targetOf(s);
                s.from = {
                    (scene_.caster.centre.x - target.centre.x) / target.scale + target.width / 2 + sprite.from.dx.value,
                    (scene_.caster.centre.y - target.centre.y) / target.scale + target.height / 2 + height};
                break;
            }
        }
        if (!sprite.to) s.to = s.from;
        s.degrees = sprite.turn == FxSprite::Slant ? (onRight_ ? 120 : 60)
                    : sprite.turn == FxSprite::Aim ? aimed(targetOf(s).centre)
                                                   : turned(sprite.degrees, s);
    }

    double aimed(Point at) const {  // clockwise from pointing to the right
        const Point from = scene_.caster.centre;
        return -std::atan2(at.y - from.y, at.x - from.x) * 180 / std::numbers::pi;
    }

    void scale(FxShown& s) const {
        const FxSprite& sprite = *s.sprite;
        const double factor = sprite.size == FxSprite::OfCaster ? std::min(scene_.aniScale, 2.0)
                              : sprite.on == FxSprite::Caster   ? sizeFactor(sprite.mostScale)
                                                                : 1;
        s.scaleX = turned(sprite.scaleX, s) * factor;
        s.scaleY = turned(sprite.scaleY, s) * factor;
    }

    void order(FxShown& s) const {
        const FxBox& owner = s.target >= 0                     ? targetOf(s)
                             : s.sprite->on == FxSprite::Enemy ? scene_.enemy
                                                               : scene_.caster;
        const double half = owner.height / 2;
        const auto base = [&] {
            switch (s.sprite->depth.by) {
                case FxDepth::Order:
                    return 0.0;
                case FxDepth::Own:
                case FxDepth::Self:
                    return s.from.y;
                case FxDepth::SelfFoot:
                    return s.from.y - half;
                case FxDepth::Foot:
                    return owner.centre.y - half;
                case FxDepth::Head:
                    return owner.centre.y + half;
                case FxDepth::Top:
                    return scene_.top;
                case FxDepth::Bottom:
                    return scene_.bottom;
                case FxDepth::Target:
                    return owner.centre.y;
                case FxDepth::To:
                    return s.to.y;
                case FxDepth::ToFoot:
                    return s.to.y - half;
                case FxDepth::Middle:
                    return half;
            }
            return 0.0;
        };
        const FxDepth& depth = s.sprite->depth;
        const double y = base() + depth.plus;
        s.z = depth.plain ? y : kFieldHeight - y;
        if (!depth.plain && depth.by != FxDepth::Own) s.scaleX *= getAngleScale(y), s.scaleY *= getAngleScale(y);
        if (s.sprite->size == FxSprite::AgainstParent)
            s.scaleX /= std::abs(parentOf(s).scaleX), s.scaleY /= std::abs(parentOf(s).scaleY);
    }

    // Walks through its steps and writes down what each one changes, and when it arrives and is gone.
    void live(FxShown& s) const {
        double now = s.start, least = s.start + lifeOf(*s.sprite, art_) * cast_.unit, swells = 0;
        const auto change = [&](FxChange::Kind kind, double seconds, double value = 0) {
            s.changes.push_back({kind, now, seconds, value});
            now += seconds;
        };
        const auto fly = [&](double seconds) {
            if (swells > 0) s.changes.push_back({FxChange::Grow, now, seconds, swells});
            change(FxChange::Fly, seconds);
            s.hit = now;
        };
        for (const FxStep& step : s.sprite->steps) {
            const double seconds = step.time * cast_.unit;
            switch (step.kind) {
                case FxStep::Wait:
                    now += seconds;
                    break;
                case FxStep::In:
                    s.opacity = 0;
                    change(FxChange::Fade, seconds, 1);
                    break;
                case FxStep::Out:
                    change(FxChange::Fade, seconds);
                    break;
                case FxStep::Swell:
                    swells = step.value;
                    break;
                case FxStep::Fly:
                    fly(distance(s.from, s.to) / step.value);
                    break;
                case FxStep::Move:
                    fly(seconds);
                    break;
                case FxStep::Grow:
                    change(FxChange::Grow, seconds, step.value);
                    break;
                case FxStep::Put:
                    change(FxChange::Fly, 0);
                    change(FxChange::Turn, 0, step.value);
                    break;
                case FxStep::Fade:  // runs beside the others
                    s.changes.push_back({FxChange::Fade, s.start + step.value * cast_.unit, seconds, 0});
                    break;
                case FxStep::Until:
                    now = moment(step.moment, 0, s.target, s.sprite->number);
                    break;
                case FxStep::With:
                    if (step.moment.layer != '\0') now = moment(step.moment, 0, s.target);
                    break;
                case FxStep::Stay:
                    now = std::numeric_limits<double>::infinity();
                    break;
                case FxStep::Show:  // it is there from its start
                case FxStep::Min:
                case FxStep::Del:
                    break;
            }
        }
        s.end = std::max(now, least);
        if (s.sprite->hides) s.changes.push_back({FxChange::Fade, s.end, 0, 0});
    }

    std::string_view soundOf(const FxCue& cue) const { return effectSound(cast_.id, cue.key); }

    void signal(const FxCue& cue, FxSignal::Kind kind) {
        const double begin = kind == FxSignal::Lighten && cast_.lightAfterTargets ? strike_
                             : cue.group == FxGroup::Launched                     ? launch_
                                                                                  : release_;
        if (cue.group != FxGroup::Target) return signal(cue, kind, begin, -1);
        for (const int target : struck_) signal(cue, kind, beginAt(target), target);
    }

    void signal(const FxCue& cue, FxSignal::Kind kind, double begin, int target) {
        const auto tell = [&](double at) {
            for (int i = 0; i < cue.times; ++i)
                plan_.signals.push_back(
                    {kind, cue.group, at, kind == FxSignal::Sound ? soundOf(cue) : "",
                     cue.sideways ? (onRight_ ? -1 : 1) : 0});
        };
        if (cue.at.from == FxMoment::Start || cue.at.from == FxMoment::End) return tell(moment(cue.at, begin, target));
        for (const FxShown& s : plan_.sprites) {
            if (s.sprite->layer != cue.at.layer || s.target != target) continue;
            if (cue.at.from == FxMoment::Hit) tell(s.hit);
            const double pass = art_.frameCount(s.sprite->file) * s.sprite->delay * cast_.unit;
            for (int i = 0; cue.at.from == FxMoment::Pass && i < s.sprite->passes; ++i) tell(s.start + i * pass);
        }
    }

    const FxCast& cast_;
    const FxScene& scene_;
    const BattleArt& art_;
    bool onRight_;                                  // the caster stands right of his enemy
    std::vector<int> struck_;                       // places of the targets at which something is drawn
    double release_ = 0, launch_ = 0, strike_ = 0;  // when each group begins
    FxPlan plan_;
};

}  // namespace

FxPlan planEffect(const FxCast& cast, const FxScene& scene, const BattleArt& art) {
    return Planner(cast, scene, art).plan();
}

}  // namespace qv::fight
