// Battles: the server fights each as it sends it, with both line-ups and a seed. The client shows the same one and
// reports when it is over, or that it was skipped.
#pragma once

#include <string>
#include <vector>

#include "practice/server/Server.h"

namespace qv {

struct Fighter {
    int cell = 0;
    Value lord{}, hero{};  // the lord is absent for heroes that belong to nobody
    int troop = 0, number = 0;
    bool chief = false;  // of a whole chapter: tougher, and soon with his great attack
    double backing = 1;  // each of his soldiers fights for so many: behind walls, with helpers or better men
    double fallen = 0;   // the share of his soldiers, after a battle
};

inline constexpr double kThreeStars = 0.6, kTwoStars = 0.3;  // of the army that a winner brings home

inline constexpr int kSkipScroll = 9620;  // one for each battle that is not looked at

inline constexpr const char* kKilled = "killed";  // the deed: enemies in battles that were won

struct BattlePlan {
    std::string kind;  // who takes the report: see onReport
    Value about{};     // for him, such as the stage
    int stageType = 0, stageId = 0, background = 1, seconds = 120;
    std::string enemy;
    std::vector<Fighter> foes;
    bool maySkip = false;
    std::vector<Fighter> own{};     // instead of the lord's line-up
    Value greatAttack{}, buffer{};  // for trials: what every hero has instead of his own
};

// The reply's fields; the lord's own line-up is that of `team`.
Value startBattle(Call&, const std::string& team, const BattlePlan&);
std::vector<Fighter> fightersOf(const Value& lord, const std::string& team);
std::vector<Fighter> atFullStrength(const Value& lord, const std::string& team);  // with the best men they could lead

// A battle far from the lord, fought here from `own` line-ups. The record shows it again as it went.
struct Fought {
    bool won = false;
    std::vector<Fighter> own{}, foes{};  // as they have come out of it
    Value record{};
};
Fought fightAfar(const Call&, const BattlePlan&);
int rehearse(const Call&, const BattlePlan&, int battles);  // how many `own` would win, always the same
Value showBattle(Call&, const Value& record);               // the reply's fields

// A battle that was begun and never reported is a lost one: whoever leaves has no gain by it, and pays no more than who
// stays. Called where none can be going on.
void settleBattle(Call&);
void settleLeftBattle(Call&);  // for a page that he opens: one that has only just begun may still be on its way to him

struct Report {
    bool won = false, left = false;  // before its end; if won all the same, it has been reported as lost before
    int stars = 0;
    Value about{};
};
void onReport(Server&, const std::string& kind, std::function<Value(Call&, const Report&)>);

// The part of an answer that the result screen draws. It gives the lord the experience and gold.
Value spoils(Call&, const Report&, int mostStars, int experience, int gold);

}  // namespace qv
