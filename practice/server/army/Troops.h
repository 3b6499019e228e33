// Soldiers. A lord's are counted by kind in his record under `troops`, the wounded under `wounded`.
// data/troops.json holds the rules; names belong to the pictures of the practice art.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "practice/server/Server.h"

namespace qv {

struct TroopKind {
    int cid = 0, troopClass = 0, race = 1, rank = 0;  // class 0: there is no such soldier; ranks count from 0
    std::string name{};
    Value rules{};  // of his class
    int shot = 0;   // of his people; 0: he strikes
};

TroopKind troopKind(int cid);
std::vector<int> troopsOf(int race, int troopClass = 0);        // kinds of a people, by class and rank; class 0: all
std::vector<int> troopsLed(const Value& lord, int troopClass);  // of his people, and neutral ones who serve him
double troopPrice(const TroopKind&, const std::string& money);  // of one
int troopsPayable(const Value& lord, const TroopKind&);         // for what he has
int troopFor(int race, int troopClass, int rank);               // the best that is not above the rank

int troopsHeld(const Value& lord, int cid);
void addTroops(Value lord, int cid, int number);
int troopsAway(const Value& lord, int cid);    // on a march
int troopsComing(const Value& lord, int cid);  // from there, from training and from the infirmary, all by themselves
// Those among them who stand out: stronger, and seen by their light. They are the first wherever their kind goes.
int specialsOf(const Value& lord, int cid);
void addSpecials(Value lord, int cid, int number);

// As they fight for this lord; `lord` is absent for those of others.
Value troopValues(const Value& lord, const TroopKind&);
double troopPower(const Value& lord, const TroopKind&);
Value troopRecord(const Value& lord, const TroopKind&, int number);  // as line-ups and lists draw it

int soldiersOf(const Value& lord);  // in the city, under way and in training
int roomForTroops(const Value& lord);
int woundedOf(const Value& lord);
void layUp(Call&, const std::string& cid, int number);  // wounded men; who finds no bed in the infirmary is lost
// Before a battle, if some would be, or something else warns him of it. Absent: there is nothing to ask.
Value askForBeds(const Call&, std::string_view path, const std::string& warning = {}, const std::string& plan = "出战");

}  // namespace qv
