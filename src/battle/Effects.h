// What buffers leave on a unit: modifiers and flags, timed markers, and marks that hold for one attack.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string_view>
#include <vector>

namespace qv::fight {

// Every `r_` value is a fraction that is added; flags are 0 or 1.
enum class Mod : std::uint8_t {
    None,
    // These last as long as their marker, and a death ends them.
    Paralysis,
    Seal,
    Ice,
    Dizzy,
    Strong,
    ACrit,
    Invinshield,
    InvinshieldDemage,
    Nodie,
    NodieBlood,
    SDodge,
    BlockShield,
    SMDef,
    SAtk,
    Lighthouse,
    LighthouseDemage,
    PunctureDef,
    ChainsDef,
    ChainsAtk,
    ThickskinShield,
    QiaobuNatk,
    QiaobuSatk,
    QiaobuPdef,
    QiaobuMdef,
    // These stay until the battle ends.
    Atk,
    Def,
    Pdef,
    Mdef,
    Hit,
    Dodge,
    Block,
    Broken,
    Crit,
    CritDemage,
    Tenacity,
    AttackSpeed,
    FinalDemage,
    AddFinalDemage,
    SubFinalDemage,
    SuperAddFinalDemage,
    SuperSubFinalDemage,
    RestrainAddFinalDemage,
    RestrainSubFinalDemage,
    SuperRand,
    TrapDemage,
    RestBlood,
    PhysiqueBlood,
    RecoveryBlood,
    AloneDef,
    AloneRebound,
    ButcherAtk,
    DFightAtk,
    DFightDef,
    CrazyBlood,
    CrazyAtk,
    CrazyDef,
    BloodthirstyBlood,
    BloodthirstyCrit,
    // Raised by what happens: the side's last army, little blood left, much blood lost.
    DFightStatus,
    CrazyStatus,
    BloodthirstyStatus,
    // Bonuses of great attacks against stronger and weaker foes, four of a kind in this order.
    BeheadedFinalDemage,
    BackwaterFinalDemage,
    SuppressFinalDemage,
    BrokenaxeFinalDemage,
    Beheaded2Crit,
    Backwater2Crit,
    Suppress2Crit,
    Brokenaxe2Crit,
    Beheaded3CritDemage,
    Backwater3CritDemage,
    Suppress3CritDemage,
    Brokenaxe3CritDemage,
    Beheaded4Block,
    Backwater4Block,
    Suppress4Block,
    Brokenaxe4Dodge,
    OilfireFinalDemage,
    FrosticeFinalDemage,
    Count
};
inline constexpr Mod kFirstLastingMod = Mod::Atk;

// What a player sees on a unit while an effect lasts. A unit carries at most one of each.
enum class Marker : std::uint8_t {
    None,
    Poison,
    Fire,
    Paralysis,
    Seal,
    Ice,
    Dizzy,
    Strong,
    Strong2,
    Smdef,
    Smdef2,
    Satk,
    Satk2,
    Invinshield,
    Invinshield2,
    Nodie,
    Nodie2,
    Acrit,
    Acrit2,
    Sdodge,
    Sdodge2,
    Blockshield,
    Blockshield2,
    Lighthouse,
    Puncture,
    Thickskin,
    Qiaobu,
    Chains,
    ChainsAtk,
    Count
};

struct MarkerLook {
    std::string_view name;      // the buffer's key
    std::string_view picture;   // below "skill/buffer/"; a ".plist" plays without end
    std::array<Mod, 4> mods{};  // what ends with it
    enum Kind : std::uint8_t { Frames, Still, Blinking } kind = Frames;
    enum Place : std::uint8_t { Middle, Head, Feet } place = Middle;
    double anchorX = 0.5, anchorY = 0.5;
};
const MarkerLook& markerLook(Marker);

enum class Mark : std::uint8_t {
    Aim,
    Invinaura,
    CLife,
    Thornshield,
    Avpoison,
    Avfire,
    Avdizzy,
    Avice,
    Avseal,
    Avparalysis,
    Avweak
};

class Effects {
public:
    double get(Mod mod) const { return mods_[static_cast<std::size_t>(mod)]; }
    bool on(Mod mod) const { return get(mod) != 0; }
    void set(Mod mod, double value) { mods_[static_cast<std::size_t>(mod)] = std::clamp(value, -kMost, kMost); }
    void add(Mod mod, double value) { set(mod, get(mod) + value); }

    struct MarkValue {
        double value = 0, second = 0;
    };
    void mark(Mark mark, int attack, double value, double second = 0) {
        clearMark(mark, attack);
        marks_.push_back({attack, mark, {value, second}});
    }
    MarkValue marked(Mark mark, int attack) const {
        for (const Entry& entry : marks_)
            if (entry.attack == attack && entry.mark == mark) return entry.value;
        return {};
    }
    void clearMarks(int attack) {
        if (!marks_.empty()) std::erase_if(marks_, [&](const Entry& entry) { return entry.attack == attack; });
    }

    // One timer of a timed state, or several series of damage over time, keep a marker up.
    struct Timer {
        std::uint32_t run = 0;      // steps of an earlier run are void
        std::uint32_t running = 0;  // how many keep the marker
    };
    Timer& timer(Marker marker) { return timers_[static_cast<std::size_t>(marker)]; }
    bool carries(Marker marker) const { return timers_[static_cast<std::size_t>(marker)].running > 0; }

    // What a death ends. Lasting modifiers stay, for the soldier may be called back.
    void endTimed() {
        std::fill_n(mods_.begin(), static_cast<std::size_t>(kFirstLastingMod), 0.0);
        lighthouseTarget = -1;
        for (Timer& timer : timers_) timer = {timer.run + 1, 0};
    }

    int lighthouseTarget = -1;

private:
    static constexpr double kMost = 1e15;  // buffers may feed on their own work; nothing grows without end

    struct Entry {
        int attack;
        Mark mark;
        MarkValue value;
    };
    void clearMark(Mark mark, int attack) {
        std::erase_if(marks_, [&](const Entry& entry) { return entry.attack == attack && entry.mark == mark; });
    }

    std::array<double, static_cast<std::size_t>(Mod::Count)> mods_{};
    std::array<Timer, static_cast<std::size_t>(Marker::Count)> timers_{};
    std::vector<Entry> marks_;
};

}  // namespace qv::fight
