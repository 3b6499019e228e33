#include "app/controller/fields/SupportLoad.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace qv {

void SupportLoad::set(std::size_t good, int amount) {
    int increase = amount - amounts_[good];
    amounts_[good] = amount;
    if (std::accumulate(amounts_.begin(), amounts_.end(), 0) <= capacity_) return;
    for (std::size_t other = 0; other < amounts_.size() && increase > 0; ++other) {
        if (other == good) continue;
        const int given = std::min(increase, amounts_[other]);
        amounts_[other] -= given;
        increase -= given;
    }
}

int SupportLoad::taxOf(int amount) const {
    constexpr double kRounding = 0.000001;  // 100 × 0.07 is a little more than 7
    return std::max(0, static_cast<int>(std::ceil(amount * tax_ - kRounding)));
}

int SupportLoad::taxed() const {
    int sum = 0;
    for (const int amount : amounts_) sum += taxOf(amount);
    return sum;
}

int SupportLoad::arriving() const {
    int sum = 0;
    for (const int amount : amounts_) sum += std::max(0, amount - taxOf(amount));
    return sum;
}

std::string SupportLoad::text() const {
    std::string text = "|";
    for (std::size_t i = 0; i < amounts_.size(); ++i)
        text += std::to_string(kFieldResources[i].id) + "_" + std::to_string(amounts_[i]) + "|";
    return text;
}

}  // namespace qv
