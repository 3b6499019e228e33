// The rules of building: levels, costs, times, conditions, and what levels bring. data/buildings.json holds the
// numbers. A building of the city has place 0 and stands in the lord's `homemap`; one on the field stands on a plot of
// `field`.
#pragma once

#include <string>
#include <vector>

#include "practice/server/Gains.h"

namespace qv {

struct PlacedBuilding {
    int id = 0, place = 0;
    Value kind;  // its row of the data; absent: there is no such building

    std::string key() const { return std::to_string(id) + "_" + std::to_string(place); }
};

PlacedBuilding buildingOf(const Value& buildId, const Value& place);  // as requests name it
int levelOf(const Value& lord, const PlacedBuilding&);                // 0: not built
bool isLocked(const Value& lord, const Value& building);              // until his castle has grown
void raise(Call&, const PlacedBuilding&);                             // by one level, with all that follows

double costOf(const PlacedBuilding&, int level, const std::string& money);  // of the step to the next level
double plainTime(const PlacedBuilding&, int level);                         // seconds
double buildTime(const Value& lord, const PlacedBuilding&, int level);      // with the help of council and research

// Buildings that must stand first, with the level they must have.
struct Need {
    PlacedBuilding building;
    int level = 0;
};
std::vector<Need> needsOf(const PlacedBuilding&, int level);

double givenAt(const Value& gift, int level);  // a row of the data's `gives`

double limitOf(const Value& lord, std::string_view what);    // a plain number that the city gives him, such as "beds"
double keptOf(const Value& lord, const std::string& money);  // what no enemy finds
bool isFull(const Value& lord, const std::string& money);    // its store: no more is made meanwhile
void buildingsGive(const Value& lord, const AddGain&);

// Brings everything that depends on levels and gains up to date: stores, wall, opened features, power.
void applyLevels(Call&);
void setProduction(const Value& lord);
void foundCity(Call&);  // gives a lord what he lacks of a city

}  // namespace qv
