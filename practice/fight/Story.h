// Tells a battle as a story, in the order in which it happened: who met whom, great skills, who fell, who won.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/BattleSim.h"

namespace qv {

class Story {
public:
    Story(const fight::BattleSetup&, bool colours);

    std::string tell();  // the whole battle

private:
    struct Deed {  // what an army has done and suffered
        double dealt = 0, taken = 0, healed = 0;
        int felled = 0;
    };
    struct Strike {  // everything that one attacker dealt at one moment
        double at = -1;
        fight::UnitId by = -1;
        int skill = 0;
        bool critical = false;
        std::map<std::string, double> blood;  // by victim
    };

    void lineups();
    void hear(const fight::Event&);
    void hearBlood(const fight::Event&);
    void hearText(const fight::Event&);
    void hearDeath(const fight::Event&);
    void finishStrike();
    void finishFallen();
    void balance();
    void ending();

    void line(const std::string& text, const char* colour = "");
    std::string name(fight::UnitId) const;    // "铁卫", "步兵"
    std::string leader(fight::ArmyId) const;  // "铁卫"
    fight::Side sideOf(fight::UnitId) const;
    std::string paint(const std::string& text, const char* colour) const;
    std::string pick(std::initializer_list<const char*> phrases);

    fight::BattleSetup setup_;
    fight::BattleSim battle_;
    bool colours_;
    std::string text_;
    double at_ = 0;
    std::size_t phrases_ = 0;
    Strike strike_;
    std::vector<fight::ArmyState> armies_;
    std::vector<fight::UnitState> units_;
    std::vector<Deed> deeds_;
    std::map<std::pair<fight::ArmyId, fight::ArmyId>, int> fallen_;  // soldiers, by killer's and own army
    std::map<fight::ArmyId, bool> met_;
    std::map<std::pair<fight::UnitId, std::string>, double> shown_;
};

}  // namespace qv
