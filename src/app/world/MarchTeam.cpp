#include "app/world/MarchTeam.h"

#include <algorithm>
#include <cmath>

#include "kit/text/Formats.h"

namespace qv {

namespace {

std::string bidOf(const Value& record) { return record["bid"].text(); }

int countIn(const std::map<std::string, int>& counts, const Value& soldier) {
    const auto found = counts.find(bidOf(soldier));
    return found == counts.end() ? 0 : found->second;
}

}  // namespace

void MarchTeam::preview(const Value& data) {
    std::vector<int> changed;
    for (int i = 0; i < kSlots; ++i) {
        const Value team = data["team" + std::to_string(i + 1)];
        if (!team["hero"].present()) continue;
        Slot& slot = slots_[static_cast<std::size_t>(i)];
        slot = {.hero = team["hero"], .army = team["army_list"]};
        for (const Value& soldier : slot.army.rows()) slot.counts[bidOf(soldier)] = soldier["num"].integer();
        changed.push_back(i);
    }
    for (const int slot : changed)
        for (const Value& soldier : soldiers(slot)) setCount(slot, soldier, count(slot, soldier));
}

void MarchTeam::clear(int slot) { slots_[static_cast<std::size_t>(slot)] = {}; }

std::vector<Value> MarchTeam::soldiers(int slot) const {
    std::vector<Value> all;
    for (const Value& soldier : at(slot).army.rows())
        if (!soldier["role_type"].present()) all.push_back(soldier);
    return all;
}

int MarchTeam::count(int slot, const Value& soldier) const { return countIn(at(slot).counts, soldier); }

int MarchTeam::able(int slot, const Value& soldier) const {
    return std::max(0, soldier["num_total"].integer() - count(1 - slot, soldier));
}

int MarchTeam::setCount(int slot, const Value& soldier, int wanted) {
    const int most = able(slot, soldier), before = count(slot, soldier);
    const double used = usedCommand(slot), needed = soldier["base"]["command_need"].num(0.1);
    int& now = slots_[static_cast<std::size_t>(slot)].counts[bidOf(soldier)];
    now = std::clamp(wanted, 0, most);
    constexpr double kRounding = 1e-6;  // a hundred times 1.1 is a little more than 110
    if (usedCommand(slot) <= command(slot) + kRounding || needed <= 0) return now;
    const double more = std::floor((command(slot) - used) / needed + kRounding);
    return now = std::clamp(before + static_cast<int>(std::clamp(more, -1e9, 1e9)), 0, most);
}

double MarchTeam::command(int slot) const { return hero(slot)["base"]["command"].num(); }

double MarchTeam::usedCommand(int slot) const {
    double used = 0;
    for (const Value& soldier : soldiers(slot)) used += soldier["base"]["command_need"].num() * count(slot, soldier);
    return used;
}

int MarchTeam::led(int slot) const {
    int sum = 0;
    for (const auto& [bid, number] : at(slot).counts) sum += number;
    return sum;
}

double MarchTeam::attack() const {
    double sum = 0;
    for (int slot = 0; slot < kSlots; ++slot) {
        sum += hero(slot)["base"]["hero_t_atk"].num();
        for (const Value& soldier : at(slot).army.rows())
            sum += soldier["base"]["army_t_atk"].num() * count(slot, soldier);
    }
    return sum;
}

// The mean of all who march: a hero counts as much as a soldier.
double MarchTeam::speed() const {
    double sum = 0, weight = 0;
    for (int slot = 0; slot < kSlots; ++slot) {
        if (!hero(slot).present()) continue;
        sum += hero(slot)["base"]["speed"].num();
        ++weight;
        for (const Value& soldier : at(slot).army.rows()) {
            const int number = count(slot, soldier);
            sum += soldier["base"]["marching_speed"].num() * number;
            weight += number;
        }
    }
    return weight > 0 ? std::floor(qvdisplay::getPreciseDecimal(sum / weight, 2) + 0.5) : 0;
}

double MarchTeam::load() const {
    double sum = 0;
    for (int slot = 0; slot < kSlots; ++slot)
        for (const Value& soldier : at(slot).army.rows())
            sum += soldier["base"]["army_weight"].num() * count(slot, soldier);
    return sum;
}

double MarchTeam::seconds(const MapGeometry& map, SIdx from, SIdx to) const {
    return speed() > 0 ? std::ceil(map.getDistance(from, to) / speed()) : 0;
}

std::string MarchTeam::text(int slot) const {
    if (!hero(slot).present()) return {};
    std::string text = bidOf(hero(slot)), troops;
    for (const auto& [bid, number] : at(slot).counts)
        if (number > 0) troops += bid + "_" + std::to_string(number) + "|";
    return troops.empty() ? text : text + "|" + troops;
}

}  // namespace qv
