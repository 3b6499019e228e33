// Tells a battle as a story, in the order in which it happened: who met whom, great attacks, who fell, who won.
#pragma once

#include <map>
#include <set>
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
    struct Wound {
        std::string whose;
        double blood = 0;  // negative: lost
        double share = 0;  // of the most blood that he can have
        int victims = 0;
    };
    struct Strike {  // everything that one attacker does at one moment
        fight::UnitId by = -1;
        int skill = 0;
        std::vector<Wound> wounds;
    };
    struct Saying {  // what several say or suffer at one moment
        std::string phrase;
        std::vector<std::string> who;
    };

    void lineups();
    void hear(const fight::Event&);
    void hearBlood(const fight::Event&);
    void hearText(const fight::Event&);
    void hearDeath(const fight::Event&);
    void say(const std::string& who, std::string_view phrase);

    void closeMoment();
    void tellStrike(const Strike&);
    void tellFallen();
    void balance();
    void ending();

    void line(const std::string& text, const char* colour = "");
    const fight::UnitState& unit(fight::UnitId) const;
    const fight::ArmyState& army(fight::ArmyId) const;
    std::string name(fight::UnitId) const;      // "铁卫", "步兵"
    std::string fullName(fight::UnitId) const;  // "铁卫麾下步兵"
    std::string leader(fight::ArmyId) const;
    std::string sideName(fight::Side) const;
    const char* colourOf(fight::Side) const;
    std::string paint(const std::string& text, const char* colour) const;
    std::string pick(std::initializer_list<const char*> phrases);

    fight::BattleSetup setup_;
    fight::BattleSim battle_;
    bool colours_;
    std::string text_;
    int phrases_ = 0;
    std::vector<fight::ArmyState> armies_;
    std::vector<fight::UnitState> units_;
    std::vector<Deed> deeds_;

    double at_ = 0;
    std::vector<Strike> strikes_;             // of this moment
    std::set<fight::UnitId> criticals_;       // of this moment
    std::vector<std::string> opening_, end_;  // lines before and after its strikes
    std::vector<Saying> sayings_;
    bool armyFell_ = false, newsSinceBalance_ = false;

    std::map<std::pair<fight::ArmyId, fight::ArmyId>, int> fallen_;  // soldiers, by killer's and own army
    std::set<fight::ArmyId> met_;
    std::map<std::string, double> said_;  // when something was said last
};

}  // namespace qv
