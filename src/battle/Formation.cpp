// How armies stand at the beginning.
#include <algorithm>

#include "battle/Armies.h"
#include "battle/Units.h"

namespace qv::fight {

namespace {

constexpr double kGapX = 50, kGapY = 40, kFromMiddle = 80;

// Which unit, counted as they are made, comes first, second, … in the order of attack.
constexpr int kAttackOrder[kSlots] = {1, 4, 5, 3, 2, 6, 10, 8, 11, 7, 9, 14, 15, 13, 12, 16, 21, 19, 18, 17, 20};

// Rows lean with the field; column 1 of both sides is nearest the middle.
Point formationPoint(Side side, const Entry& entry) {
    const double lean = kTan25 * (kArmyHeight + kGapY);
    const double out = kFromMiddle + kArmyWidth / 2 + (entry.column() - 1) * (kArmyWidth + kGapX);
    const double x = kFieldWidth / 2 + (side == Side::Left ? -out : out) + (entry.row() - 2) * lean;
    return {x, kFieldHeight - kArmyHeight / 2 - 35 - (entry.row() - 1) * (kArmyHeight + kGapY)};
}

struct Recruit {
    const UnitRecord* record;
    const FigureRow* figure;
    bool hero;
    double scale;
    Point local;  // from the lower left corner of the army's box
};

std::vector<Recruit> recruits(const BattleArt& art, Side side, const Entry& entry) {
    std::vector<Recruit> all;
    const FigureRow& hero = art.heroRow(entry.hero.ico);
    const double scale = getHeroScale(entry.hero.ani_scale);
    all.push_back({&entry.hero, &hero, true, scale, heroPlace(side, scale * hero.w)});
    if (!entry.army || entry.army->kind == Kind::None) return all;

    const UnitRecord& troop = *entry.army;
    const FigureRow& soldier = art.soldierRow(troop.ico, troop.kind == Kind::Cavalry);
    for (const Point place : soldierPlaces(side, troop.soldiers(), troop.rows, troop.cols))
        all.push_back({&troop, &soldier, false, getBingScale(), place});
    return all;
}

void addUnit(Battle& b, ArmyId armyId, const Recruit& recruit, int number, int order) {
    const Army& army = b.army(armyId);
    Unit u;
    u.record = recruit.record;
    u.figure = recruit.figure;
    u.army = armyId;
    u.number = number;
    u.order = order;
    u.side = army.side;
    u.kind = recruit.record->kind;
    u.hero = recruit.hero;
    u.melee = isMelee(u.kind);
    u.aniScale = recruit.scale;
    u.width = recruit.scale * recruit.figure->w;
    u.height = recruit.scale * recruit.figure->h;
    u.at = {army.centre.x - kArmyWidth / 2 + recruit.local.x, army.centre.y - kArmyHeight / 2 + recruit.local.y};
    u.scale = getAngleScale(u.at.y);
    u.facing = army.side == Side::Left ? Facing::Right : Facing::Left;
    u.blood = u.maxBlood = recruit.record->base.blood;
    u.attackers.reserve(8);
    b.units.push_back(std::move(u));
}

void createArmy(Battle& b, Side side, const Entry& entry) {
    const auto id = static_cast<ArmyId>(b.armies.size());
    Army& army = b.armies.emplace_back();
    army.entry = &entry;
    army.side = side;
    army.kind = entry.hero.kind;
    army.centre = formationPoint(side, entry);
    army.first = static_cast<UnitId>(b.units.size());
    army.byOrder.fill(-1);
    b.side(side).armies.push_back(id);

    const std::vector<Recruit> all = recruits(*b.art, side, entry);
    for (std::size_t made = 0; made < all.size(); ++made) army.createdAt[made + 1] = all[made].local;
    for (int order = 1; order <= kSlots; ++order) {
        const int made = kAttackOrder[order - 1];
        if (made > static_cast<int>(all.size())) continue;
        const Recruit& recruit = all[static_cast<std::size_t>(made - 1)];
        army.byOrder[static_cast<std::size_t>(order)] = static_cast<UnitId>(b.units.size());
        if (recruit.hero) army.hero = static_cast<UnitId>(b.units.size());
        addUnit(b, id, recruit, made - 1, order);
        b.side(side).totalBlood += b.units.back().maxBlood;
    }
    army.count = static_cast<int>(b.units.size()) - army.first;
}

}  // namespace

void createArmies(Battle& b) {
    b.armies.reserve(18);
    for (const Side side : {Side::Left, Side::Right}) {
        for (const Entry& entry : b.record->team(side)) createArmy(b, side, entry);
        SideState& state = b.side(side);
        state.curBlood = state.totalBlood;
        state.byPosition = state.armies;
        std::ranges::sort(state.byPosition, {}, [&](ArmyId id) { return b.army(id).entry->position; });
    }
    b.effects.resize(b.units.size());
    for (UnitId id = 0; id < static_cast<UnitId>(b.units.size()); ++id) updateAniSpeed(b, id);
    for (ArmyId id = 0; id < static_cast<ArmyId>(b.armies.size()); ++id) updateArmyStatus(b, id, Status::Stand);
}

}  // namespace qv::fight
