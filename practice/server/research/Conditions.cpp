#include "practice/server/research/Conditions.h"

#include <utility>

#include "constant/faceKind.h"
#include "practice/server/Stock.h"
#include "practice/server/research/Sciences.h"

namespace qv {
namespace {

// What must be built or known first, which counts before money as a reason.
void add(Conditions& conditions, Value row, const std::string& name, int level, bool reached) {
    row.merge({{"cost", std::to_string(level) + "级"}, {"reach", reached ? 1 : 0}});
    conditions.rows.push(row);
    if (reached) return;
    if (!std::exchange(conditions.locked, true)) conditions.lacking = name + "等级不足";
    conditions.met = false;
}

}  // namespace

void Conditions::money(const Value& lord, const std::string& kind, double amount) {
    if (amount <= 0) return;
    Value row = moneyFace(kind);
    row.merge({{"cid", std::stoi(kind)}, {"cost_num", amount}});
    rows.push(row);
    if (moneyOf(lord, kind) >= amount) return;
    if (!locked) lacking = (met ? moneyName(kind) : "资源") + "不足";  // of several he may get one first
    met = false;
}

void Conditions::building(const Value& lord, const Need& need) {
    const std::string name = need.building.kind["name"].text();
    Value row = face(faceKind::kBuilding, need.building.id, name);
    row.set("build_id", need.building.id);
    add(*this, row, name, need.level, levelOf(lord, need.building) >= need.level);
}

void Conditions::science(const Value& lord, int tree, int level) {
    const Value kind = scienceKind(tree);
    Value row = face(faceKind::kScience, kind["ico"].integer(), kind["name"].text());
    row.set("tree_id", tree);
    add(*this, row, kind["name"].text(), level, scienceLevel(lord, tree) >= level);
}

}  // namespace qv
