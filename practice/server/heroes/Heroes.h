// Heroes: their kinds, what each is worth, and the cards that the client draws. A lord's heroes stand in his record
// under `heroes`, each with `cid`, `level`, `exp`, `star` and four aptitudes. data/heroes.json holds the rules; names,
// classes and qualities belong to the pictures of the practice art.
#pragma once

#include <string>
#include <vector>

#include "practice/server/Server.h"

namespace qv {

struct HeroKind {
    int cid = 0, heroClass = 0, quality = 0;  // class 0: there is no such hero
    std::string name{};
    int shot = 0;  // of his people; 0: he strikes
};

HeroKind heroKind(int cid);
int aptitudeOf(const HeroKind&);          // before any training
std::vector<int> heroKinds(bool undead);  // whom the altar can wake

Value addHero(Call&, int cid);
void welcomeHero(Call&, int cid);                 // the same, and the player sees him arrive
void dismissHero(Value lord, const Value& hero);  // what he wore goes back to the bag
Value findHero(const Value& lord, const Value& bid);
std::vector<Value> heroesOf(const Value& lord);  // the strongest first
bool serves(const Value& lord, const Value& cid);
bool isCalled(const Value& lord, int cid);  // he serves, or is on his way

// Values such as "natk"; `lord` is absent for heroes that belong to nobody.
Value heroValues(const Value& lord, const Value& hero);
int heroPower(const Value& lord, const Value& hero);
enum class Lines { Main, All };
Value heroLines(const Value& values, Lines);  // as the client shows them
// For a point, to a value: half as much again for its own class. A whole number, so that hero and promise agree.
double aptitudeGives(const Value& aptitude, const Value& value, int heroClass);

bool awaitsCare(const Value& lord, const Value& hero);  // something could be done for him now

Value heroFace(const HeroKind&);                       // an icon
Value heroCard(const Value& lord, const Value& hero);  // everything about him
Value heroSkill(const Value& hero);                    // the face of his great attack, with `attack`, its number
Value passivesOfClass(const Value& hero);              // all that his like can learn
Value passivesOf(const Value& hero);                   // rows of the data that his stars have opened

// One star more; from three stars on another hero goes for it.
inline constexpr int kMostStars = 6, kStarStone = 9510;
inline constexpr int kPotions[] = {9501, 9502, 9503, 9504, 9505, 9506};  // of experience
int stonesToRise(const Value& hero);
double goldToRise(const Value& hero);
bool wantsCompanion(const Value& hero);

// A step of his great attack, and a few points for his aptitudes.
inline constexpr int kSkillNotes = 9530, kNotesNeeded = 2, kAptitudePill = 9520, kPillsNeeded = 2, kPointsWon = 3;

int levelLimit(const Value& lord);
int evenLevel(const Value& lord);   // to which his potions could bring the whole line-up
double wholeExperience(int level);  // until a level is completed, from the very beginning
double goldToLeave(int level);      // for the next one

}  // namespace qv
