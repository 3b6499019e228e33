#include "app/controller/lineup/TeamModel.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "base/Entries.h"

namespace qv {

namespace {

constexpr int kFree = 1, kLocked = 2;

bool same(const Value& one, const Value& other) {  // also when both are absent
    return one.present() == other.present() && one.text() == other.text();
}

Value listOf(const Value& value) { return value.isList() ? value : Value::list(); }

Value entryOf(const Value& list, const Value& bid) { return entryWith(list, "bid", bid); }

void addTo(Value entry, double number) { entry.set("num", std::max(0.0, entry["num"].num() + number)); }

Value troop(const Value& kind, int number) {
    Value soldiers = kind.copy();
    soldiers.set("num", number);
    return soldiers;
}

}  // namespace

CellKind cellKind(const Value& cell) {
    if (cell["status"].num() == kLocked) return CellKind::Locked;
    if (cell["status"].num() == kFree) return CellKind::Free;
    const bool hero = cell["bid"].present() || cell["cid"].present() || cell["ico"].present();
    return hero ? CellKind::Hero : CellKind::Bare;
}

int soldiersOn(const Value& cell) { return std::max(0, cell["army"]["num"].integer()); }

int mostSoldiers(const Value& hero, const Value& soldiers) {
    const double block = soldiers["form"]["row"].num() * soldiers["form"]["col"].num();
    const double need = soldiers["command_need"].num();
    const double led = need > 0 ? std::floor(hero["command"].num() / need) : block;
    return static_cast<int>(std::clamp(std::min(block, led), 0.0, 1e6));
}

int soldierLimit(const Value& cell) { return cell["army"].present() ? mostSoldiers(cell, cell["army"]) : 0; }

void TeamModel::load(const Value& data) {
    reference_ = sortTeamData(data["team_data"]);
    working_ = reference_.copy();
    heroes_ = listOf(data["hero_list"]);
    stock_ = listOf(data["army_list"]);
    for (const Value& cell : working_.rows())
        if (Value hero = entryOf(heroes_, cell["bid"]); hero.present()) hero.set("active", 1);
}

void TeamModel::saved(const Value& teamData) { reference_ = sortTeamData(teamData); }

Value TeamModel::compareWith(Value cells) { return std::exchange(reference_, std::move(cells)); }

Value TeamModel::sortTeamData(const Value& cells) {
    Value nine = Value::list();
    for (int i = 0; i < kTeamCells; ++i) nine.push(Value::record());
    for (const Value& cell : cells.rows())
        if (const int number = cell["position"].integer(); number >= 1 && number <= kTeamCells)
            nine.setAt(number - 1, cell);
    return nine;
}

double TeamModel::getTeamTotalAtk(const Value& cells) {
    double sum = 0;
    for (const Value& cell : cells.rows())
        sum += cell["t_atk"].num() + soldiersOn(cell) * cell["army"]["army_t_atk"].num();
    return sum;
}

bool TeamModel::takes(int number, const Value& hero) const {
    for (const Value& other : working_.rows())
        if (other["cid"].sameText(hero["cid"])) return same(other["bid"], cell(number)["bid"]);
    return true;
}

bool TeamModel::place(int number, Value hero) {
    if (!takes(number, hero)) return false;
    const Value before = cell(number);
    giveBack(before, stock_);
    hero.erase("army");
    setCell(number, hero);
    if (Value replaced = entryOf(heroes_, before["bid"]); replaced.present()) replaced.set("active", 0);
    hero.set("active", 1);
    return true;
}

void TeamModel::exchange(int one, int other) {
    const Value first = cell(one);
    setCell(one, cell(other));
    setCell(other, first);
}

void TeamModel::takeSoldiers(int number) { giveBack(cell(number), stock_); }

void TeamModel::putSoldiers(int number, const Value& soldiers, int count) {
    if (count <= 0) return;
    if (const Value entry = entryOf(stock_, soldiers["bid"]); entry.present()) addTo(entry, -count);
    cell(number).set("army", troop(soldiers, count));
}

void TeamModel::arm() {
    for (const Value& cell : working_.rows()) giveBack(cell, stock_);
    armBest(working_, stock_);
}

bool TeamModel::canImprove() const {
    const Value team = working_.copy(), stock = stock_.copy();
    for (const Value& cell : team.rows()) giveBack(cell, stock);
    armBest(team, stock);
    return getTeamTotalAtk(team) > attack();
}

// Soldiers of a kind that the stock has no more are added at its end.
void TeamModel::giveBack(Value cell, Value stock) {
    const Value army = cell["army"];
    if (!army["bid"].present()) return;
    if (const Value entry = entryOf(stock, army["bid"]); entry.present())
        addTo(entry, soldiersOn(cell));
    else
        stock.push(army.copy());
    cell.erase("army");
}

// Those who command most choose first, each the troop that hits hardest. Everybody comes without soldiers.
void TeamModel::armBest(const Value& cells, const Value& stock) {
    std::vector<Value> order;
    for (const Value& cell : cells.rows())
        if (cell["command"].present() && cell["t_atk"].present()) order.push_back(cell);
    std::ranges::stable_sort(order, [](const Value& one, const Value& other) {
        const double difference = one["command"].num() - other["command"].num();
        return difference != 0 ? difference > 0 : one["t_atk"].num() > other["t_atk"].num();
    });
    for (Value hero : order) {
        Value chosen;
        int number = 0;
        double best = 0;
        for (const Value& kind : stock.rows()) {
            if (!kind["army_type"].sameText(hero["role_type"]) || !kind["command_need"].present()) continue;
            const int count = std::min(mostSoldiers(hero, kind), std::max(0, kind["num"].integer()));
            if (const double worth = count * kind["army_t_atk"].num(); worth > best) {
                best = worth;
                chosen = kind;
                number = count;
            }
        }
        if (!chosen.present()) continue;
        hero.set("army", troop(chosen, number));
        addTo(chosen, -number);
    }
}

bool TeamModel::changed() const {
    for (std::size_t i = 0; i < kTeamCells; ++i) {
        const Value before = reference_.at(i), now = working_.at(i);
        const int count = soldiersOn(now);
        if (!same(before["bid"], now["bid"]) || soldiersOn(before) != count) return true;
        if (count != 0 && !same(before["army"]["bid"], now["army"]["bid"])) return true;
    }
    return false;
}

bool TeamModel::changedForFight() const {
    for (std::size_t i = 0; i < kTeamCells; ++i)
        if (!same(reference_.at(i)["army"]["bid"], working_.at(i)["army"]["bid"])) return true;
    return changed();
}

bool TeamModel::hasSoldiers() const {
    for (const Value& cell : working_.rows())
        if (soldiersOn(cell) > 0) return true;
    return false;
}

std::string TeamModel::saveText() const {
    std::string text;
    for (int number = 1; number <= kTeamCells; ++number) {
        const Value hero = cell(number), army = hero["army"];
        const bool stands = hero["bid"].present(), leads = stands && army["bid"].present();
        text += std::to_string(number) + "_" + hero["bid"].text("0") + "_" + (leads ? army["bid"].text() : "0") + "_" +
                std::to_string(leads ? soldiersOn(hero) : 0) + "|";
    }
    return text;
}

}  // namespace qv
