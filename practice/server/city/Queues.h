// Work that takes time. A lord's `queue` table holds it by type: buildings and research as maps, the others as lists.
// What happens at the end is said once, with Server::whenDone.
#pragma once

#include <string>
#include <string_view>

#include "constant/gameSys.h"
#include "practice/server/Server.h"

namespace qv {

inline constexpr std::string_view kBuildQueue = gameSys::kBUILD_QUEUE_TYPE1,
                                  kRecruitQueue = gameSys::kBUILD_QUEUE_TYPE2,
                                  kForgeQueue = gameSys::kBUILD_QUEUE_TYPE3,
                                  kResearchQueue = gameSys::kBUILD_QUEUE_TYPE4,
                                  kHealQueue = gameSys::kBUILD_QUEUE_TYPE7;

struct Work {
    std::string type;
    Value entry;  // absent: there is no such work
};

// Starts work and gives its entry. `entry` names it for the player (`name`) and may hold `face`, its icon in lists, and
// `shows`, what the speed-up pop-up draws, such as {"building": {…}}. The key counts for maps only.
Value startWork(Call&, std::string_view type, const std::string& key, double seconds, Value entry);
// Recruits wait while all their places are taken, and begin by themselves. False: the line is full.
bool waitInLine(Call&, double seconds, const Value& entry, const Value& paid);
Work findWork(const Value& lord, const Value& id);
void endWork(Value lord, const Work&);                 // without result
void shortenWork(Call&, const Work&, double seconds);  // finishes it when nothing is left

// Who can stop work of a type and pay something back registers for it with Server::onKind; `queue_id` names it.
inline constexpr std::string_view kStopWork = "/queue/stop";
Value askToStop(const Call&, std::string_view path, const Work&);  // see askFirst: half of its price is lost

int freePlaces(const Value& lord, std::string_view type);
double secondsLeft(const Value& entry, double now);
Value hurryFirst(const Value& lord, std::string_view type, const std::string& why);  // a button, for what ends first
int gemPrice(double seconds);                                                        // for finishing at once
bool isFree(const Value& lord, const Work&, double now);

}  // namespace qv
