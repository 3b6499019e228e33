// The state of one battle and the small questions that all rules ask of it. Internal to this room.
// Units and armies are plain structs in vectors that never shrink; they know each other by their places.
#pragma once

#include <array>
#include <cmath>
#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "base/Random.h"
#include "battle/BattleSim.h"
#include "battle/Effects.h"

namespace qv::fight {

inline constexpr double kTick = 0.05;  // seconds
inline constexpr int kSlots = 21;      // places in a line-up and in the order of attack

enum class Status : std::uint8_t { None, Stand, Walk, Attack, Dead };
enum class Facing : std::uint8_t { Unset, Left, Right };

struct Rect {
    double x = 0, y = 0, w = 0, h = 0;
};
// Touching edges count as overlap.
constexpr bool overlap(const Rect& a, const Rect& b) {
    return a.x <= b.x + b.w && b.x <= a.x + a.w && a.y <= b.y + b.h && b.y <= a.y + a.h;
}
inline double distance(Point a, Point b) {
    const double dx = b.x - a.x, dy = b.y - a.y;
    return std::sqrt(dx * dx + dy * dy);
}

struct Unit {
    const UnitRecord* record = nullptr;
    const FigureRow* figure = nullptr;
    ArmyId army = -1;
    int number = 0;  // 0 for the hero, soldiers from 1
    int order = 0;   // in its army's order of attack, from 1
    Side side = Side::Left;
    Kind kind = Kind::None;
    bool hero = false, melee = false;

    Point at;                      // middle of the feet
    double scale = 1;              // by depth
    double aniScale = 1;           // of the art
    double width = 0, height = 0;  // of the box, before `scale`
    Facing facing = Facing::Unset;

    Status status = Status::None;
    Pose pose = Pose::Stand;  // what the body plays
    bool dead = false;
    double blood = 0, maxBlood = 0;
    UnitId enemy = -1;
    std::vector<UnitId> attackers;  // who has taken it as enemy, in order; may hold dead ones
    int meleeAttackers = 0;

    bool startDelay = true, startDelayRuns = false;  // the soldiers of a block set off one by one
    bool liningUp = false, atLineupPoint = true, circling = false, hasAroundPoint = false, closingIn = false;
    bool recovering = false;
    int lineupOrder = 0;
    Point lineupPoint, aroundPoint, recoveryPoint;

    bool casting = false;            // a great attack runs: no walking, no other attack
    int heldAttack = -1;             // that attack while its begin effect runs: death still stops it
    std::uint32_t motion = 0;        // what the body plays; steps of an earlier motion are void
    std::uint32_t castRun = 0;       // the same for great attacks
    int attacksMade = 0;             // since the last great attack
    double attackClock = -1;         // since when great attacks by time are counted
    double pause = 0, swing = 0;     // between attacks, of a soldier's strike
    double firstDemage[2] = {0, 0};  // dealt to the first target by the last normal and great attack
};

struct Army {
    const Entry* entry = nullptr;
    Side side = Side::Left;
    Kind kind = Kind::None;
    Status status = Status::None;
    Point centre;
    UnitId first = 0;  // its units, in order of attack
    int count = 0;
    UnitId hero = -1;
    int dead = 0;
    UnitId lastFallen = -1;
    ArmyId enemy = -1;
    std::array<UnitId, kSlots + 1> byOrder{};      // −1: nobody has this order
    std::array<Point, kSlots + 1> createdAt{};     // local points in order of creation, from 1
    std::array<Point, kSlots + 1> lineupPoints{};  // by slot, from 1
    bool hasLineupPoints = false;
    bool recovering = false;
    bool reported = false;         // its fall has taken effect
    std::uint32_t killed = 0;      // armies it has destroyed, a bit each
    std::uint32_t attackedBy = 0;  // armies that have lined up against it
};

struct SideState {
    std::vector<ArmyId> armies;      // in the order of the record
    std::vector<ArmyId> byPosition;  // in the order of the formation
    int dead = 0;
    double totalBlood = 0, curBlood = 0;
};

// One attack from its beginning until its last buffer has fired.
struct Attack {
    int number = 0;  // never used twice; per-attack marks are kept by it
    UnitId attacker = -1, enemy = -1;
    bool great = false;
    bool cancelled = false;  // its caster fell during the begin effect
    int cast = -1;           // its place in Battle::casts, when anybody watches
    TargetSet targets;
};

// Something that is due at a moment. Equal moments keep the order of entry.
struct Step {
    enum Kind : std::uint8_t {
        Tick,
        ClockSecond,
        StartDelayOver,
        AttackAgain,
        HeroHit,
        HeroOver,
        SoldierHit,
        ShotLands,
        CastRelease,
        CastStrikes,
        CastLands,
        DemageSeries,
        StateOver,
        Report
    };
    double at = 0;
    std::uint32_t entry = 0;
    Kind kind = Tick;
    Marker marker = Marker::None;
    UnitId unit = -1;
    std::uint32_t run = 0;  // void when the unit's counter has moved on
    int attack = -1;        // its place in Battle::attacks
    int left = 0;           // of a series of damage
    double wait = 0, amount = 0;
    const Buffer* buffer = nullptr;
};

struct Battle {
    std::shared_ptr<const FightRecord> record;
    std::shared_ptr<const BattleArt> art;
    Random dice{0};
    double now = 0;         // the moment of the step that runs
    double advancedTo = 0;  // how far the caller has moved time

    std::vector<Unit> units;
    std::vector<Effects> effects;  // of the same units, apart: movement never looks at them
    std::vector<Army> armies;
    std::array<SideState, 2> sides;

    std::vector<Step> steps;  // a heap, the next one in front
    std::uint32_t stepsMade = 0;
    std::deque<Attack> attacks;
    std::vector<int> freeAttacks;
    int attacksMade = 0;

    int ticks = 0;
    bool ticking = false, decided = false, stopped = false, won = false;
    int clockSeconds = 0;  // passed since the start
    std::optional<Outcome> outcome;

    bool telling = true;
    std::vector<Event> events;
    std::deque<Cast> casts;  // drawing keeps hold of them
    std::vector<UnitState> unitStates;
    std::vector<ArmyState> armyStates;

    // 0 to n − 1; a fractional bound counts as the next smaller whole number.
    int randNumber(double n) { return n < 1 ? 0 : dice.randNumber(static_cast<int>(std::min(n, 2e9))); }

    Unit& unit(UnitId id) { return units[static_cast<std::size_t>(id)]; }
    const Unit& unit(UnitId id) const { return units[static_cast<std::size_t>(id)]; }
    Effects& effect(UnitId id) { return effects[static_cast<std::size_t>(id)]; }
    const Effects& effect(UnitId id) const { return effects[static_cast<std::size_t>(id)]; }
    Army& army(ArmyId id) { return armies[static_cast<std::size_t>(id)]; }
    const Army& army(ArmyId id) const { return armies[static_cast<std::size_t>(id)]; }
    Army& armyOf(UnitId id) { return army(unit(id).army); }
    const Army& armyOf(UnitId id) const { return army(unit(id).army); }
    SideState& side(Side s) { return sides[static_cast<std::size_t>(s)]; }
    const SideState& side(Side s) const { return sides[static_cast<std::size_t>(s)]; }

    void tell(Event event) {
        if (!telling) return;
        event.at = now;
        events.push_back(event);
    }
    void text(UnitId id, std::string_view name) {  // the living show it
        if (telling && !unit(id).dead) tell({.kind = Event::Text, .unit = id, .name = name});
    }

    void after(double seconds, Step step);
    Step nextStep();

    int beginAttack(UnitId attacker, UnitId enemy, bool great);  // its place
};

inline bool alive(const Battle& b, UnitId id) { return id >= 0 && !b.unit(id).dead; }
inline bool standing(const Army& army) { return army.status != Status::Dead; }

inline double scaledWidth(const Unit& u) { return u.scale * u.width; }
inline Point centre(const Unit& u) { return {u.at.x, u.at.y + u.scale * u.height / 2}; }
inline Rect boxOf(const Unit& u) {
    return {u.at.x - u.scale * u.width / 2, u.at.y, u.scale * u.width, u.scale * u.height};
}
inline Rect zoneOf(const Army& a) {
    return {a.centre.x - kArmyWidth / 2, a.centre.y - kArmyHeight / 2, kArmyWidth, kArmyHeight};
}

// Melee places around one unit.
inline int getAllowSingleBingEnemyNumber(double scaleTimes) {
    return static_cast<int>(std::min(10 + 10 * (std::max(scaleTimes, 1.0) - 1), 50.0));
}

}  // namespace qv::fight
