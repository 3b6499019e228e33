#include "battle/EffectTimes.h"

#include <algorithm>
#include <cmath>

namespace qv::fight {

namespace {

double glowTime(const FxCast& cast, const BattleArt& art) {
    const FxSprite* glow = beginEffect(cast.begin);
    if (!glow) return 0;
    const double length = kGlowFrame * art.frameCount(glow->file);
    return cast.dark ? std::max(length, kDarkAfter) : length;
}

// The units of one cast, counted from its release.
struct Course {
    const FxCast& cast;
    const BattleArt& art;

    double moment(const FxMoment& m) const { return (m.from == FxMoment::End ? endOf(m.layer) : 0) + m.units; }

    double endOf(char layer) const {
        return latest([&](const FxSprite& sprite) { return sprite.layer == layer; });
    }
    double endOf(FxGroup group) const {
        return latest([&](const FxSprite& sprite) { return sprite.group == group; });
    }

private:
    template <class Of>
    double latest(Of&& of) const {
        double end = 0;
        for (const FxSprite& sprite : cast.sprites)
            if (of(sprite)) end = std::max(end, moment(sprite.start) + lifeOf(sprite, art));
        return end;
    }
};

}  // namespace

std::vector<int> struckTargets(const std::vector<std::optional<FxBox>>& targets) {
    std::vector<int> struck;
    const auto isTaken = [&](Point point) {
        return std::ranges::any_of(struck, [&](int i) {
            const Point known = targets[static_cast<std::size_t>(i)]->centre;
            return std::floor(known.x) == std::floor(point.x) && std::floor(known.y) == std::floor(point.y);
        });
    };
    for (std::size_t i = 0; i < targets.size(); ++i)
        if (targets[i] && !isTaken(targets[i]->centre)) struck.push_back(static_cast<int>(i));
    return struck;
}

double lifeOf(const FxSprite& sprite, const BattleArt& art) {
    double steps = 0, least = 0;
    for (const FxStep& step : sprite.steps) {
        if (step.kind == FxStep::Min)
            least = step.time;
        else if (step.kind != FxStep::Fade)  // runs beside the others
            steps += step.time;
    }
    const double plays = sprite.play == FxSprite::Once ? art.frameCount(sprite.file) * sprite.delay * sprite.passes : 0;
    return std::max({plays, steps, least});
}

EffectTimes effectTimes(const FxCast& cast, const BattleArt& art, int lastTarget) {
    const double release = glowTime(cast, art);
    if (!cast.inlined) return {release, release, release};

    const Course course{cast, art};
    double end = course.endOf(FxGroup::Inline);
    const double targets = cast.targets ? course.moment(*cast.targets) : 0;
    if (cast.light && cast.light->group == FxGroup::Inline)
        end = std::max(end, course.moment(cast.light->at) + (cast.lightAfterTargets ? targets : 0));
    end = std::max(end, targets);
    double seconds = end * cast.unit;
    if (!cast.launched && lastTarget > 0)
        seconds = std::max(
            seconds, (targets + course.endOf(FxGroup::Target)) * cast.unit + (lastTarget - 1) * kBetweenTargets);
    return {release, release + targets * cast.unit, release + seconds};
}

}  // namespace qv::fight
