#include "practice/server/Gains.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"

namespace qv {

int vipLevel(const Value& lord) {
    const Value levels = practiceData("activities")["vip"];
    int level = 0;
    for (const Value& row : levels.rows()) level += lord["spent"].num() >= row["needs"].num() ? 1 : 0;
    return level;
}

int altarLevel(const Value& lord) { return std::min(kMostAltarLevel, 1 + done(lord, "wake") / kWakesPerLevel); }

double gain(const Value& lord, std::string_view what) { return lord["gains"][what].num(); }
Value gainName(const Value& what) { return practiceData("gains")[what.text()]; }
std::string gainText(const Value& what, double share) {
    return gainName(what).text() + "+" + numberText(std::round(share * 1000) / 10) + "%";
}

void vipGives(const Value& lord, const AddGain& add) {
    const int level = vipLevel(lord);
    if (level == 0) return;
    const Value gains = practiceData("activities")["vip"].at(level - 1)["gains"];
    for (const std::string& what : gains.keys()) add(what, gains[what].num());
}

}  // namespace qv
