#include "practice/server/arena/Contenders.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "practice/server/Deeds.h"
#include "practice/server/campaign/Stages.h"

namespace qv {
namespace {

int scoreOf(const Value& lord) { return lord["arena"]["score"].integer(); }

Contender contenderOf(const Rival& rival, double now) {
    return {
        .id = rival.number,
        .uid = rival.uid(),
        .name = rival.name,
        .level = rival.level,
        .score = scoreAt(rival, now),
        .chapters = 1 + rival.level / 5,
        .face = rivalFace(rival),
        .team = fightersOf(rival)};
}

double valueOf(const Value& lord, int type) {
    return type == 2 ? lord["userdata"]["t_atk"].num() : type == 3 ? done(lord, kKilled) : scoreOf(lord);
}

double valueOf(const Rival& rival, int type, double now) {
    const int killed = 60 + rival.level * rival.level * 9 + rival.number % 17 * 5;
    return type == 2 ? powerOf(rival) : type == 3 ? killed : scoreAt(rival, now);
}

Contender contenderOf(const Value& lord) {
    int chapters = 0;
    while (isPassed(lord, chapters + 1)) ++chapters;
    const Value user = lord["userdata"];
    return {
        .id = user["uid"].integer(),
        .uid = user["uid"],
        .name = user["nickname"].text(),
        .level = user["v_level"].integer(),
        .score = scoreOf(lord),
        .chapters = chapters,
        .face = user["face"].copy(),
        .team = fightersOf(lord, kArenaTeam)};
}

}  // namespace

Contender contenderOf(const Call& call, const Value& id) {
    const int number = id.num() > 0 && id.num() <= kRivals ? id.integer() : rivalWithUid(id);
    if (number > 0) return contenderOf(rivalOf(number), call.now);
    const Value lord = call.server.world().lord(id);
    return lord.present() ? contenderOf(lord) : Contender{};
}

std::vector<std::pair<double, int>> ranking(const Call& call, int type) {
    std::vector<std::pair<double, int>> all;
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        all.emplace_back(valueOf(lords[key], type), lords[key]["userdata"]["uid"].integer());
    for (int number = 1; number <= kRivals; ++number)
        all.emplace_back(valueOf(rivalOf(number), type, call.now), number);
    std::ranges::stable_sort(all, std::greater(), &std::pair<double, int>::first);  // lords stand before their equals
    return all;
}

int placeOf(const Call& call, int id) {
    const auto all = ranking(call, 1);
    const auto place = static_cast<int>(std::ranges::find(all, id, &std::pair<double, int>::second) - all.begin()) + 1;
    return place > kRivals ? 0 : place;
}

std::vector<Value> matchesOf(const Call& call) {
    constexpr int kReach = 300;
    const auto apart = [&](const Value& lord) { return std::abs(scoreOf(lord) - scoreOf(call.lord)); };
    std::vector<Value> matches;
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        if (const Value lord = lords[key]; !lord.same(call.lord) && lord["arena"]["entered"].present() &&
                                           apart(lord) <= kReach && !fightersOf(lord, kArenaTeam).empty())
            matches.push_back(lord);
    std::ranges::stable_sort(matches, std::less(), apart);
    return matches;
}

}  // namespace qv
