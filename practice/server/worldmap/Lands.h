// The world map: 1024 by 1024 points, counted from 1 in rows. Cities and other great things stand on even columns,
// monsters and fields on odd ones. What nobody has touched follows from the point's number alone; data/world.json holds
// the rules.
#pragma once

#include "practice/server/arena/Rivals.h"

namespace qv {

inline constexpr std::string_view kErrandWay = "/world/errand_way";  // a request that leads there

struct Point {
    int x = 0, y = 0;
};
Point pointOf(int place);
int placeAt(Point);  // 0 outside the map
double distance(int from, int to);
std::vector<int> ringAround(int place, int steps);      // all places that lie so many steps away
int placeNamed(const Call&, const char* field = "id");  // by the request; 0 outside the map

struct Owner {
    Value lord{};  // absent: a rival or nobody
    int rival = 0;
};
inline bool isLord(const Owner& owner) { return owner.lord.present() || owner.rival > 0; }
bool isMate(Call&, const Owner&);                // in the lord's guild
Owner ownerOf(Call&, int place);                 // of the city there
int homeOf(Call&, const Owner&);                 // where his city stands
bool isFree(Call&, int place, int leaving = 0);  // for a city; `leaving`: the place that it makes empty

enum class LandKind { None, Monster, Field, Ruin, Camp, City, Boss, Site };
struct Land {
    LandKind kind = LandKind::None;
    int level = 0, row = 0;  // row of the data's monsters, fields, ruins, camps or sites
    double amount = 0;       // what a field or ruin still holds
    Owner owner{};
    Value boss{};  // as he was summoned: `card`, `blood` in per cent, `until`
};
Value rulesOf(const Land&);  // its row
Land landAt(Call&, int place);
int nearest(Call&, LandKind);              // to the lord's city, the weakest of those around it; 0: none within reach
Value landRecord(Call&, int place);        // as the map draws it; absent for plain ground
Value gathererAt(const Call&, int place);  // the lord whose army is at work in a field; absent: nobody
void clearLand(Call&, int place, double seconds);
void takeFrom(Call&, int place, double amount);  // of a field, which is empty for a while when nothing is left

double landPower(const Land&);
double hurtBoss(Call&, int place, double share);  // the same for the one who stands there

}  // namespace qv
