#include "app/controller/hero/Levels.h"

#include <algorithm>
#include <cmath>

namespace qv {

Levels::Levels(Value data) : steps_(data["levelup_info"]["up_level_info"]) {
    const Value card = data["card_info"], info = data["levelup_info"], things = data["stuff_list"];
    now_ = {.level = card["level"].integer(1), .experience = info["curr_exp"].num(), .span = info["next_exp"].num(1)};
    limit_ = card["level_limit"].integer(1);
    std::vector<std::string> keys = things.keys();
    std::ranges::sort(keys);
    keys.resize(std::min(keys.size(), kKinds));
    for (const std::string& key : keys) {
        const Value thing = things[key];
        potions_.push_back({thing, thing["exp"].num(), std::max(0, thing["num"].integer())});
    }
}

double Levels::wholeExperience(int level) const { return steps_[std::to_string(level)]["exp"].num(); }

double Levels::usable() const {
    if (now_.level > limit_) return 0;
    if (now_.level == limit_) return now_.span - now_.experience;
    return wholeExperience(limit_) - wholeExperience(now_.level - 1) - now_.experience;
}

// What exactly fills a level leaves it full; at the limit the rest is lost.
Growth Levels::after(double experience) const {
    Growth grown = now_;
    while (grown.span - grown.experience < experience && grown.level < limit_) {
        experience -= grown.span - grown.experience;
        grown.gold += steps_[std::to_string(grown.level)]["money1"].num();
        ++grown.level;
        const double span = wholeExperience(grown.level) - wholeExperience(grown.level - 1);
        grown.span = std::max(0.0, span);
        grown.experience = 0;
        if (span < 0) return grown;  // the table has a gap
    }
    grown.experience = std::min(grown.span, grown.experience + experience);
    return grown;
}

double Levels::owned() const {
    double all = 0;
    for (const Potion& potion : potions_) all += std::max(0.0, potion.experience) * potion.owned;
    return all;
}

double Levels::sum(const std::vector<int>& counts) const {
    double all = 0;
    for (std::size_t i = 0; i < counts.size(); ++i) all += potions_[i].experience * counts[i];
    return all;
}

std::vector<int> Levels::choose() const {
    std::vector<int> counts(potions_.size());
    double left = usable();
    if (left <= 0) return counts;
    const bool all = owned() < left;
    const auto helps = [this](std::size_t i) { return potions_[i].experience > 0 && potions_[i].owned > 0; };
    for (std::size_t i = potions_.size(); i-- > 0;) {
        if (!helps(i)) continue;
        const double fit = std::floor(left / potions_[i].experience);
        counts[i] = all ? potions_[i].owned : static_cast<int>(std::min<double>(fit, potions_[i].owned));
        left -= counts[i] * potions_[i].experience;
    }
    if (std::ranges::count(counts, 0) == std::ssize(counts))  // each is more than can be used
        for (std::size_t i = 0; i < counts.size(); ++i)
            if (helps(i)) return ++counts[i], counts;
    return counts;
}

std::string Levels::order(const std::vector<int>& counts) const {
    std::string text;
    for (std::size_t i = 0; i < counts.size(); ++i)
        if (counts[i] > 0)
            text += (text.empty() ? "" : ";") + potions_[i].record["bid"].text() + ":" + std::to_string(counts[i]);
    return text;
}

}  // namespace qv
