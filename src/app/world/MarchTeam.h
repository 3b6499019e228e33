// The army of a march while the player puts it together: a main and a vice general, each with soldiers as far as his
// command reaches. Whom they lead comes from the server; here are the limits and the sums.
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "app/world/MapGeometry.h"
#include "base/Value.h"

namespace qv {

class MarchTeam {
public:
    static constexpr int kSlots = 2;  // 0 the main general's, 1 the vice general's

    // `team1`, `team2`: each a `hero` and his `army_list`, cut back to what he can lead.
    void preview(const Value& data);
    void clear(int slot);
    bool empty() const { return !hero(0).present() && !hero(1).present(); }

    const Value& hero(int slot) const { return at(slot).hero; }
    std::vector<Value> soldiers(int slot) const;  // those that he may lead
    int count(int slot, const Value& soldier) const;
    int able(int slot, const Value& soldier) const;            // as many as the other general leaves
    int setCount(int slot, const Value& soldier, int wanted);  // the number that his command allows

    double command(int slot) const;  // what he can lead
    double usedCommand(int slot) const;
    int led(int slot) const;
    int led() const { return led(0) + led(1); }
    double attack() const;
    double speed() const;
    double load() const;
    double seconds(const MapGeometry&, SIdx from, SIdx to) const;

    std::string text(int slot) const;  // "7|3_100|5_20|", as the server reads it; "" for an empty place

private:
    struct Slot {
        Value hero{}, army{};
        std::map<std::string, int> counts{};  // by the soldiers' `bid`
    };
    const Slot& at(int slot) const { return slots_[static_cast<std::size_t>(slot)]; }

    std::array<Slot, kSlots> slots_{};
};

}  // namespace qv
