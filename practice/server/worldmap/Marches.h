// Armies on the world map. A lord's marches stand in his record under `marches`. The soldiers who march are missing at
// home.
#pragma once

#include <string_view>
#include <vector>

#include "practice/server/worldmap/Bands.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {

// Where the map's buttons send their requests.
inline constexpr std::string_view kDetail = "/world/tile_info", kSetOut = "/world/set_out", kRecall = "/world/recall",
                                  kHurry = "/world/speed", kArmy = "/world/army";

// Kinds of marches.
inline constexpr int kSpying = 1, kGathering = 2, kHunting = 3, kRaiding = 4, kSupporting = 6, kHelping = 9,
                     kRallying = 13, kJoining = 14, kRecruiting = 15;  // joining: the rally of another
constexpr bool fights(int type) {
    return type == kHunting || type == kRaiding || type == kRallying || type == kJoining;
}

// Their `status`. A rally waits first.
inline constexpr int kGoing = 1, kWaiting = 2, kWorking = 3, kReturning = 4, kOver = 6, kRallyGoing = 11;

// The fiend that new lords meet; their army against it is a dream and costs nothing.
inline constexpr int kFiendPlace = 710132;
void sendToFiend(Call&, const std::vector<Band>&);

// The caller has checked that it may go. A rally waits first for others who join.
Value sendMarch(Call&, int type, int place, const std::vector<Band>&, double waits = 0);
void waitWithOthers(Call&, Value march, double until);  // one that has just set out, for a rally
void arrive(Call&, Value march);                        // its next step; goes out with the reply
// What one lord's battle does to others may bring up their own marches: those that are fighting just now must wait.
bool isDue(const Value& march, double when);
inline constexpr const char* kFights = "fights";
void turnBack(Call&, Value march);
void hurryMarch(Call&, Value march, double share);  // takes this share off the rest of its way
double gatheredBy(const Value& march, double now);  // so far, where it works
int helpersAt(const Call&, int place);  // soldiers of lords who help to defend that city, or are on their way
void comeBack(Call&, Value march, double fallen);  // from such a city, without this share of its men

std::vector<Fighter> fightersIn(const Value& lord, const Value& march);

Value marchRecord(const Call&, const Value& march);  // for its owner
Value marchEntry(const Call&, const Value& march);   // as it is drawn on the map
Value marchesNear(Call&, int place);                 // of all lords, his own among them
// Rides of the computer's lords near a place; with `since` only those that have begun or turned back after it.
Value rivalMarches(Call&, int place, double since = 0);
inline constexpr int kRideIds = 900000;  // with the rival's number they have their ids

}  // namespace qv
