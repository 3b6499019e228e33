// Armies on the world map. A lord's marches stand in his record under `marches`; `status` is 1 on the way there (11 for
// a rally, which waits first: 2), 3 at work, 4 on the way back. The soldiers who march are missing at home.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "practice/server/worldmap/Lands.h"

namespace qv {

// Where the map's buttons send their requests.
inline constexpr std::string_view kDetail = "/world/tile_info", kSetOut = "/world/set_out", kRecall = "/world/recall",
                                  kHurry = "/world/speed", kArmy = "/world/army";

// Kinds of marches.
inline constexpr int kSpying = 1, kGathering = 2, kHunting = 3, kRaiding = 4, kSupporting = 6, kHelping = 9,
                     kRallying = 13, kRecruiting = 15;

// "7|101_20|102_5|": a hero and those whom he leads.
struct Band {
    Value hero{};
    std::vector<std::pair<int, int>> troops{};  // kinds and numbers
};
Band bandOf(const Value& lord, const std::string& text);
std::vector<Band> bandsOf(const Value& lord, const Value& march);
bool isAway(const Value& lord, const Value& hero);
double commandLeft(const Value& lord, const Band&);  // below 0: he leads too many

// The fiend that new lords meet; their army against it is a dream and costs nothing.
inline constexpr int kFiendPlace = 710132;
void sendToFiend(Call&, const std::vector<Band>&);

// The caller has checked that it may go. A rally waits first for others who join.
Value sendMarch(Call&, int type, int place, const std::vector<Band>&, double waits = 0);
void arrive(Call&, Value march);  // its next step; goes out with the reply
void turnBack(Call&, Value march);
void hurryMarch(Call&, Value march);  // half of what is left
double gatheredBy(const Value& march, double now);  // so far, where it works
int soldiersIn(const std::vector<Band>&);
int helpersAt(const Call&, int place);  // the lord's soldiers who help to defend that city, or are on their way

Value marchRecord(const Call&, const Value& march);  // for its owner
Value marchEntry(const Call&, const Value& march);   // as it is drawn on the map
Value rivalMarches(Call&, int place);                // what the others are about, near a place

}  // namespace qv
