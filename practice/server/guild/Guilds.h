// Guilds. Their records hold `members`, uids with their ranks, and `sciences`; rivals belong to the guilds of the data,
// lords where their `gid` says. data/guilds.json holds the rules.
#pragma once

#include <vector>

#include "practice/server/Gains.h"
#include "practice/server/arena/Rivals.h"

namespace qv {

Value guildOf(Call&, int gid);        // absent: there is none
Value ownGuild(Call&);                // of the lord; absent: he is in none
std::vector<Value> allGuilds(Call&);  // the strongest first
Value foundGuild(Call&, const std::string& name, const std::string& shortName, int flag, int logo);
Handler inGuild(Value (*handler)(Call&, Value guild));  // refuses who is in none

double guildPower(Call&, const Value& guild);
inline constexpr int kGuildStep = 500;  // experience for each level
int guildLevel(const Value& guild);
int guildScience(const Value& guild, int science);   // its level
void guildGives(Call&, const AddGain&);              // to its members
Value titlesOf(const Value& guild);                  // of its ranks, the leader's first
std::string rankFrom(const Value& guild, int rank);  // "长老以上会员", for what others may not do
Value emblemOf(const Value& guild);
std::string shownName(const Value& guild);
std::string spokenName(const Value& guild);  // for texts with mark-up, where a name could act
Value guildPage(const Value& guild);         // as its main page shows it
Value leaderOf(Call&, const Value& guild);   // with `uid` and `nickname`
Value cardOf(Call&, const Value& guild);     // as it is shown to others

// Members. Ranks go from 1 to 5; 0 is none.
inline constexpr int kMayJudge = 4, kLeader = 5;  // applicants and lower ranks
std::vector<Rival> rivalsIn(const Value& guild);  // the leading ones first
int memberCount(const Value& guild);
int placesIn(const Value& guild);  // for members
int firstGuildOf(int rival);
int guildOfRival(Call&, int rival);        // now; 0: none
bool isIn(const Value& guild, int rival);  // now
int rankOf(const Call&, const Value& guild);
int rankOfRival(const Value& guild, const Rival&);
void moveRival(Call&, const Value& guild, int rival);  // to this guild, wherever he is; absent: to none
void enterGuild(Call&, Value guild, int rank);
void leaveGuild(Call&, Value guild);
void putOut(Call&, Value guild, const std::string& why);  // against his will: he reads it, too
bool hasApplied(const Value& lord, const Value& guild);
void withdraw(Call&, const std::string& gid);  // what he has applied for
// All other lords, at once. Their open pages of the guild show what it has now; without words that is all.
void tellMembers(Call&, const Value& guild, const std::string& news = {});

// The other members do their part: call it before anything of the guild is shown.
void live(Call&, Value guild);
void noteGift(Value guild, const std::string& who);  // from the guild's box
enum class Trade { Bought = 1, Provided = 2 };       // as the shop's log knows it
void noteTrade(Value guild, Trade, const std::string& who, int thing, double now);

// What follows on the world map is registered there under these names, see Server::passOn.
inline constexpr std::string_view kMembersLive = "members live", kLeavesGuild = "leaves guild";

}  // namespace qv
