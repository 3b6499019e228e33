// A whole battle between two line-ups, fought from a seed: no window, no file, no clock.
// All seconds are those of the battle; how fast they pass is up to whoever shows it. The same record and seed give the
// same battle on every machine, at every pace and frame rate.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/BattleArt.h"
#include "battle/EffectPlan.h"
#include "battle/Event.h"
#include "battle/FightRecord.h"

namespace qv::fight {

struct BattleSetup {
    std::shared_ptr<const FightRecord> record;
    std::shared_ptr<const BattleArt> art{};  // empty: default figures
    std::uint32_t seed = 0;
    bool events = true;  // false: nobody watches
};

struct Outcome {
    enum End : std::uint8_t { Won, Lost, TimeOut } end = Lost;
    std::string dead{};  // fallen soldiers of a winner by troop id: "7_3|9_1|"
    int star = 1;
    double curBlood = 0, totalBlood = 0;  // left side
};

struct UnitState {
    ArmyId army = -1;
    int index = 0;  // 0 for the hero, soldiers from 1
    bool hero = false, alive = true, facesRight = true;
    Point at;                // foot point
    double figureScale = 1;  // of the art, before that of depth
    double blood = 0, maxBlood = 0;
    const UnitRecord* record = nullptr;  // lives as long as the battle's record
};

struct ArmyState {
    Side side = Side::Left;
    bool own = true;  // of whoever looks on
    const Entry* entry = nullptr;
    Point centre;
    Point struckAt;    // by great attacks: its centre, or the feet of the last who stands or fell
    UnitId first = 0;  // its units stand side by side in units()
    int count = 0;
};

class BattleSim {
public:
    explicit BattleSim(const BattleSetup&);
    ~BattleSim();
    BattleSim(BattleSim&&) noexcept;
    BattleSim& operator=(BattleSim&&) noexcept;

    void start();                  // starting buffers, then the first tick
    void advance(double seconds);  // as many as have passed since the last call
    void stop();                   // skipped or left: everyone stands, no outcome comes

    bool decided() const;                           // a side is down or the time is up
    const std::optional<Outcome>& outcome() const;  // set once
    bool over() const;                              // nothing moves any more, the winners stand in their places
    double now() const;                             // seconds since the start
    double bloodShare(Side) const;                  // 0 to 100, as the events tell it

    std::vector<Event> takeEvents();              // since the last call, in order of time
    const Cast& cast(int number) const;           // good as long as the battle
    FxScene castScene(int number) const;          // as everybody stands now; see EffectPlan.h for when to ask
    const std::vector<UnitState>& units() const;  // as the last of the calls above has left them
    const std::vector<ArmyState>& armies() const;

private:
    std::unique_ptr<struct Battle> battle_;
};

// Fights a battle to its outcome at once.
Outcome fightOut(const BattleSetup&);

}  // namespace qv::fight
