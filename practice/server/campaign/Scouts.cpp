#include "practice/server/campaign/Scouts.h"

#include <algorithm>
#include <vector>

#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr int kWeaker = 2, kStronger = 2;  // levels; with more they would stand out among their neighbours
constexpr int kTrials = 6;                 // battles that tell how it usually goes

bool sendsScouts(const CampaignStage& stage) {
    for (const Value& place : stage.about["scouts"].rows())
        if (place.is(stage.place)) return true;
    return false;
}

struct Exchange {
    std::size_t one = 0, other = 0;
    int won = 0;
};

int wonAfter(const Call& call, BattlePlan plan, const Exchange& exchange, int battles) {
    std::swap(plan.own[exchange.one].cell, plan.own[exchange.other].cell);
    return rehearse(call, plan, battles);
}

// Of all pairs who could change places those whose battle goes best.
Exchange bestExchange(const Call& call, const BattlePlan& plan) {
    std::vector<Exchange> all;
    for (std::size_t one = 0; one < plan.own.size(); ++one)
        for (std::size_t other = one + 1; other < plan.own.size(); ++other) {
            all.push_back({one, other});
            all.back().won = wonAfter(call, plan, all.back(), 2);
        }
    std::ranges::stable_sort(all, std::greater(), &Exchange::won);
    constexpr std::size_t kFinal = 3;
    all.resize(std::min(all.size(), kFinal));
    for (Exchange& exchange : all) exchange.won = wonAfter(call, plan, exchange, kTrials);
    const auto best = std::ranges::max_element(all, {}, &Exchange::won);
    return best == all.end() ? Exchange() : *best;
}

int classOf(const Fighter& fighter) { return heroKind(fighter.hero["cid"].integer()).heroClass; }
int rowOf(const Fighter& fighter) { return (fighter.cell - 1) % 3; }
bool beats(int one, int other) { return other == one % 4 + 1; }  // infantry, archers, cavalry, mages, infantry …

std::string troopsTitle(int heroClass) {
    constexpr const char* kTitles[] = {"步兵", "弓兵", "骑兵", "法兵"};
    return kTitles[std::clamp(heroClass, 1, 4) - 1];
}

std::string placeName(int cell) {
    constexpr const char *kRows[] = {"上排", "中排", "下排"}, *kColumns[] = {"前列", "中列", "后列"};
    return std::string(kRows[(cell - 1) % 3]) + kColumns[(cell - 1) / 3];
}

// Why the exchange helps: whom one of the two meets then and beats, or met before and lost to.
std::string reasonFor(const BattlePlan& plan, const Exchange& exchange) {
    const Fighter &one = plan.own[exchange.one], &other = plan.own[exchange.other];
    if (classOf(one) == classOf(other)) return {};  // the stronger of the two is wanted there
    const auto facing = [&](const Fighter& place) {
        int nearest = 0, cell = kCells + 1;
        for (const Fighter& foe : plan.foes)
            if (rowOf(foe) == rowOf(place) && foe.cell < cell) nearest = classOf(foe), cell = foe.cell;
        return nearest;
    };
    const std::pair<int, int> meetings[] = {{classOf(one), facing(other)}, {classOf(other), facing(one)}};
    for (const auto& [own, foe] : meetings)
        if (foe > 0 && beats(own, foe)) return troopsTitle(own) + "克" + troopsTitle(foe) + "，";
    const std::pair<int, int> before[] = {{classOf(one), facing(one)}, {classOf(other), facing(other)}};
    for (const auto& [own, foe] : before)
        if (foe > 0 && beats(foe, own)) return troopsTitle(foe) + "克" + troopsTitle(own) + "，";
    return {};
}

}  // namespace

void scout(Call& call, const CampaignStage& stage) {
    if (!sendsScouts(stage) || !isOpen(call.lord, stage)) return;
    const bool isKnown = call.lord["scouted"][std::to_string(stage.id)].present();  // who grows later is better off
    if (isKnown || starsOf(call.lord, stage.id) > 0 || done(call.lord, lossesAt(stage.id)) > 0) return;
    const std::vector<Fighter> own = atFullStrength(call.lord, "1");
    if (own.size() < 2) return;
    Value chosen = Value::record();
    int best = kTrials - 2;  // where another order of his wins most
    for (int shift = -kWeaker; shift <= kStronger && !chosen["order"].present(); ++shift)
        for (int order = 0; order < kOrders; ++order) {
            const BattlePlan plan{.foes = foesOf(stage, shift, order), .own = own};
            if (rehearse(call, plan, kTrials) > 0) continue;
            if (const int won = bestExchange(call, plan).won; won > best)
                best = won, chosen = Value{{"shift", shift}, {"order", order}};
        }
    recordIn(call.lord, "scouted").set(std::to_string(stage.id), chosen);
}

std::string counselAfterDefeat(Call& call, const CampaignStage& stage) {
    if (!sendsScouts(stage)) return {};
    const BattlePlan plan{.foes = foesFor(call.lord, stage), .own = fightersOf(call.lord, "1")};
    if (plan.own.size() < 2) return {};
    const Exchange exchange = bestExchange(call, plan);
    if (exchange.won < kTrials / 2) return {};
    return reasonFor(plan, exchange) + "把" + placeName(plan.own[exchange.one].cell) + "与" +
           placeName(plan.own[exchange.other].cell) + "对调";
}

}  // namespace qv
