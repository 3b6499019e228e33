// What rises over the heads: blood lost and won, and the names of effects. It is gathered so that it can be read:
// blows that fall within a moment on one hero, or on the soldiers of one army, are one number, and what they all get
// at once is said once.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/BattleSim.h"
#include "engine/Node.h"

namespace qv {

class FieldSigns : public Node {
public:
    explicit FieldSigns(const fight::BattleSim&);

    void addBlood(const fight::Event&, Vec2 head);
    void showWord(const fight::Event&, Vec2 body, float rise);
    void showGathered();  // once a frame

private:
    struct Tally {
        double sum = 0, since = 0;
        Vec2 heads;  // their sum
        int blows = 0;
        int shown = 0;  // numbers stand beside each other in turn
    };
    enum Kind : std::uint8_t { Hurt, GreatHurt, Healed, Kinds };
    struct Word {
        fight::ArmyId army;
        std::string name;
        double at;
    };
    void showNumber(const Tally&, Kind, std::size_t place);

    const fight::BattleSim& battle_;
    std::vector<std::array<Tally, Kinds>> tallies_;  // of each army: its hero, then its soldiers
    std::vector<Word> words_;                        // that soldiers were just seen to get
};

}  // namespace qv
