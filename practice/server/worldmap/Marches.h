// Armies on the world map. A lord's marches stand in his record under `marches`. The soldiers who march are missing at
// home.
#pragma once

#include <string_view>
#include <vector>

#include "constant/marchSys.h"
#include "practice/server/army/Bands.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {

// Where the map's buttons send their requests.
inline constexpr std::string_view kDetail = "/world/tile_info", kSetOut = "/world/set_out", kRecall = "/world/recall",
                                  kHurry = "/world/speed", kArmy = "/world/army";

// Kinds of marches, in plain words; who joins, joins the rally of another.
inline constexpr int kSpying = QUEUE_TYPE_SPY, kGathering = QUEUE_TYPE_COLLECT, kHunting = QUEUE_TYPE_ATK_NPC,
                     kRaiding = QUEUE_TYPE_ATK_PLAYER, kSupporting = QUEUE_TYPE_SUPPORT, kHelping = QUEUE_TYPE_HELP,
                     kRallying = QUEUE_TYPE_MASS_1, kJoining = QUEUE_TYPE_MASS_2, kRecruiting = QUEUE_TYPE_ATK_Budui;
constexpr bool fights(int type) {
    return type == kHunting || type == kRaiding || type == kRallying || type == kJoining;
}

// Their `status`. A rally waits first.
inline constexpr int kGoing = QUEUE_STATUS_GO, kWaiting = QUEUE_STATUS_WAIT, kWorking = QUEUE_STATUS_EXE_TASK,
                     kReturning = QUEUE_STATUS_BACK, kOver = QUEUE_STATUS_FINISH, kRallyGoing = QUEUE_STATUS_MASS_ATK;

// The fiend that new lords meet; their army against it is a dream and costs nothing.
inline constexpr int kFiendPlace = 710132;
void sendToFiend(Call&, const std::vector<Band>&);

std::string tooMany(const Call&);  // armies are away; empty: another one can go
// The caller has checked that it may go. A rally waits first for others who join.
Value sendMarch(Call&, int type, int place, const std::vector<Band>&, double waits = 0);
void waitWithOthers(Call&, Value march, double until);  // one that has just set out, for a rally
void arrive(Call&, Value march);                        // its next step; goes out with the reply
// What one lord's battle does to others may bring up their own marches: those that are fighting just now must wait.
bool isDue(const Value& march, double when);
inline constexpr const char* kFights = "fights";
void turnBack(Call&, Value march);
void disband(Call&, const Value& rally);  // without the lord who called it a rally is over for all
void goHome(Call&, Value march);          // from its target
void takeLoot(Value march, const std::string& money, double amount);
void hurryMarch(Call&, Value march, double share);  // takes this share off the rest of its way
double gatheredBy(const Value& march, double now);  // so far, where it works
int helpersAt(const Call&, int place);  // soldiers of lords who help to defend that city, or are on their way
void leaveMates(Call&);                 // who marches with his guild, or stays in their cities, comes home; theirs too

Value marchRecord(const Call&, const Value& march);  // for its owner
Value marchEntry(const Call&, const Value& march);   // as it is drawn on the map
Value marchesNear(Call&, int place);                 // of all lords, his own among them
// Rides of the computer's lords near a place; with `since` only those that have begun or turned back after it.
Value rivalMarches(Call&, int place, double since = 0);
inline constexpr int kRideIds = 900000;  // with the rival's number they have their ids

}  // namespace qv
