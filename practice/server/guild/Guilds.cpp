#include "practice/server/guild/Guilds.h"

#include <algorithm>

#include "base/TableTools.h"
#include "constant/faceKind.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Names.h"
#include "practice/server/Records.h"
#include "practice/server/guild/GuildBox.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("guilds"); }
int firstGuilds() { return static_cast<int>(rules()["first"].size()); }

// Where the lords of the ladder belong at first, and how many of the same guild stand above each. Some go alone.
struct Membership {
    int gid = 0, place = 0;
};

const Membership& membershipOf(int rival) {
    constexpr int kOneAlone = 7, kOfficers = 3;  // one of so many; the heads of a guild stay
    static const std::vector<Membership> all = [] {
        std::vector<Membership> rivals(kRivals + 1);
        std::vector<int> members(static_cast<std::size_t>(firstGuilds()));
        for (int number = 1; number <= kRivals; ++number) {
            int lot = number * 77 % kRivals;  // strong and weak ones in every guild
            std::size_t guild = 0;
            while (guild + 1 < members.size() && lot >= rules()["first"].at(guild).at(8).integer())
                lot -= rules()["first"].at(guild++).at(8).integer();
            const bool goesAlone = number % kOneAlone == 0 && members[guild] >= kOfficers;
            if (!goesAlone) rivals[static_cast<std::size_t>(number)] = {static_cast<int>(guild) + 1, members[guild]++};
        }
        return rivals;
    }();
    return all[static_cast<std::size_t>(std::clamp(rival, 0, kRivals))];
}

void begin(Call& call) {
    Value guilds = call.server.world().guilds();
    for (int gid = 1; gid <= firstGuilds(); ++gid) {
        if (guilds[std::to_string(gid)].present()) continue;
        const Value row = rules()["first"].at(gid - 1);
        Value sciences = Value::record();
        for (std::size_t i = 0; i < rules()["sciences"].size(); ++i)
            sciences.set(rules()["sciences"].at(i)["sid"].text(), row.at(6).num() * 60 - static_cast<double>(i) * 20);
        guilds.set(
            std::to_string(gid), Value{
                                     {"gid", gid},
                                     {"name", row.at(0)},
                                     {"short", row.at(1)},
                                     {"flag", row.at(2)},
                                     {"logo", row.at(3)},
                                     {"notice", row.at(4)},
                                     {"slogan", row.at(5)},
                                     {"exp", row.at(6).num() * 500 - 180},
                                     {"open", row.at(7)},
                                     {"credit", row.at(6).num() * 400},
                                     {"members", Value::record()},
                                     {"sciences", sciences}});
    }
}

}  // namespace

int firstGuildOf(int rival) { return membershipOf(rival).gid; }

int guildOfRival(Call& call, int rival) {
    begin(call);
    const Value guilds = call.server.world().guilds();
    for (const std::string& gid : guilds.keys())
        if (isIn(guilds[gid], rival)) return std::stoi(gid);
    return 0;
}

Value guildOf(Call& call, int gid) {
    begin(call);
    return call.server.world().guilds()[std::to_string(gid)];
}

bool isIn(const Value& guild, int rival) {
    const bool stays = guild["gid"].is(firstGuildOf(rival));
    return guild["moved"][std::to_string(rival)].num(stays ? 1 : 0) == 1;  // those who came and those who went
}

int memberCount(const Value& guild) { return static_cast<int>(rivalsIn(guild).size() + guild["members"].size()); }

int placesIn(const Value& guild) {
    return rules()["places"].at(0).integer() + rules()["places"].at(1).integer() * guildLevel(guild);
}

std::vector<Rival> rivalsIn(const Value& guild) {
    std::vector<Rival> rivals;
    for (int number = 1; number <= kRivals; ++number)
        if (isIn(guild, number)) rivals.push_back(rivalOf(number));
    std::ranges::stable_sort(rivals, std::greater(), [&](const Rival& rival) { return rankOfRival(guild, rival); });
    return rivals;
}

int rankOfRival(const Value& guild, const Rival& rival) {
    // By his place on the ladder, until somebody changes it.
    const int place = membershipOf(rival.number).place;
    const bool old = guild["gid"].is(firstGuildOf(rival.number));
    const int usual = !old ? 1 : place == 0 ? 5 : place < 3 ? 4 : place < 8 ? 3 : place < 20 ? 2 : 1;
    return guild["ranks"][std::to_string(rival.uid())].integer(usual);
}

void moveRival(Call& call, const Value& guild, int rival) {
    const std::string number = std::to_string(rival);
    for (const std::string& gid : call.server.world().guilds().keys()) {
        Value place = call.server.world().guilds()[gid];
        recordIn(place, "moved").set(number, place["gid"].same(guild["gid"]) ? 1 : 0);
    }
}

double guildPower(Call& call, const Value& guild) {
    double power = 0;
    for (const Rival& rival : rivalsIn(guild)) power += powerOf(rival);
    for (const std::string& uid : guild["members"].keys())
        power += call.server.world().lord(uid)["userdata"]["t_atk"].num();
    return power;
}

std::vector<Value> allGuilds(Call& call) {
    begin(call);
    std::vector<std::pair<double, Value>> found;
    for (const std::string& gid : call.server.world().guilds().keys()) {
        const Value guild = call.server.world().guilds()[gid];
        found.emplace_back(guildPower(call, guild), guild);
    }
    std::ranges::stable_sort(found, std::greater(), &std::pair<double, Value>::first);
    std::vector<Value> guilds;
    for (const auto& [power, guild] : found) guilds.push_back(guild);
    return guilds;
}

Value foundGuild(Call& call, const std::string& name, const std::string& shortName, int flag, int logo) {
    begin(call);
    const std::int64_t gid = 100 + call.server.world().number("guild");
    const Value guild = Value{
        {"gid", gid},
        {"name", name},
        {"short", shortName},
        {"flag", flag},
        {"logo", logo},
        {"notice", "新的旗帜，旧的朋友。"},
        {"slogan", ""},
        {"exp", 0},
        {"credit", 0},
        {"open", 1},
        {"members", Value::record()},
        {"sciences", Value::record()}};
    call.server.world().guilds().set(std::to_string(gid), guild);
    return guild;
}

Value titlesOf(const Value& guild) { return guild["titles"].present() ? guild["titles"] : rules()["titles"]; }
Value emblemOf(const Value& guild) {
    return Value{{"type", faceKind::kUnionLogo}, {"flag", guild["flag"]}, {"logo", guild["logo"]}};
}
std::string shownName(const Value& guild) { return "[" + guild["short"].text() + "]" + guild["name"].text(); }
std::string rankFrom(const Value& guild, int rank) {
    return withoutBrackets(titlesOf(guild).at(5 - rank).text()) + "以上会员";
}
std::string spokenName(const Value& guild) { return withoutBrackets(guild["name"].text()); }

int guildLevel(const Value& guild) { return 1 + static_cast<int>(guild["exp"].num() / kGuildStep); }

int guildScience(const Value& guild, int science) {
    return static_cast<int>(guild["sciences"][std::to_string(science)].num() / rules()["step"].num());
}

Value ownGuild(Call& call) { return guildOf(call, call.lord["userdata"]["gid"].integer()); }

int rankOf(const Call& call, const Value& guild) {
    return guild["members"][call.lord["userdata"]["uid"].text()].integer();
}

void leaveGuild(Call& call, Value guild) {
    call.server.passOn(kLeavesGuild, call);
    guild["members"].erase(call.lord["userdata"]["uid"].text());
    call.lord["userdata"].set("gid", 0);
}

void putOut(Call& call, Value guild, const std::string& why) {
    leaveGuild(call, guild);
    tell(call, why);
    put(call, Value{
                  {"tab", kNews},
                  {"title", why},
                  {"face", Value::list({9, 35})},
                  {"content", Value::list({Value{
                                  {"type", 4},
                                  {"title", spokenName(guild)},
                                  {"content", why + "。你留在会友城里的部队，都已经启程回家。"}}})}});
}

void tellMembers(Call& call, const Value& guild, const std::string& news) {
    for (const std::string& uid : guild["members"].keys())
        if (const Value lord = call.server.world().lord(uid); lord.present() && !lord.same(call.lord))
            call.server.happen(lord, [&](Call& there) {
                there.lord["userdata"].set("guild_news", there.lord["userdata"]["guild_news"].num() + 1);
                if (!news.empty()) tell(there, news);
                return Value();
            });
}

Handler inGuild(Value (*handler)(Call&, Value guild)) {
    return [handler](Call& call) {
        const Value guild = ownGuild(call);
        if (!guild.present()) return refuse("你还没有加入公会");
        live(call, guild);
        return handler(call, guild);
    };
}

// With `uid` and `nickname`.
Value leaderOf(Call& call, const Value& guild) {
    for (const std::string& uid : guild["members"].keys())
        if (guild["members"][uid].is(kLeader)) return call.server.world().lord(uid)["userdata"];
    const std::vector<Rival> rivals = rivalsIn(guild);
    return rivals.empty() ? Value() : Value{{"uid", rivals.front().uid()}, {"nickname", rivals.front().name}};
}

Value cardOf(Call& call, const Value& guild) {
    const Value leader = leaderOf(call, guild);
    return Value{
        {"gid", guild["gid"]},
        {"face", emblemOf(guild)},
        {"fmt_name", shownName(guild)},
        {"num", memberCount(guild)},
        {"total_num", placesIn(guild)},
        {"t_atk", guildPower(call, guild)},
        {"btn", ownGuild(call).present()       ? 0
                : guild["open"].is(1)          ? 3
                : hasApplied(call.lord, guild) ? 2
                                               : 1},
        {"owner_name", leader["nickname"]},
        {"own_id", leader["uid"]},
        {"kouhao", guild["notice"]}};
}

Value guildPage(const Value& guild) {
    Value grooves = Value::list();
    for (int position = 1; position <= static_cast<int>(rules()["guardians"].size()); ++position)
        grooves.push(
            {{"pos", position},
             {"type", position},
             {"name", rules()["guardians"].at(position - 1).at(0)},
             {"show_spc", guild["guardians"][std::to_string(position)].num() > 0 ? 1 : 0}});
    return Value{
        {"id", guild["gid"]},
        {"ico", emblemOf(guild)},
        {"fmt_name", shownName(guild)},
        {"v_lev", guildLevel(guild)},
        {"guild_boss_groove", grooves}};
}

void guildGives(Call& call, const AddGain& add) {
    const Value guild = ownGuild(call);
    if (!guild.present()) return;
    const int race = call.lord["userdata"]["race"].integer(1);
    for (const Value& kind : rules()["sciences"].rows())
        if (kind["race"].integer(race) == race)
            add(kind["gain"], kind["share"].num() * guildScience(guild, kind["sid"].integer()));
    int position = 0;
    for (const Value& kind : rules()["guardians"].rows())
        add(kind.at(1), kind.at(2).num() * guild["guardians"][std::to_string(++position)].num());
}

bool hasApplied(const Value& lord, const Value& guild) { return lord["applications"][guild["gid"].text()].present(); }

void withdraw(Call& call, const std::string& gid) {
    if (const Value guild = guildOf(call, std::stoi(gid)); guild.present())
        table::removebyvalue(guild["waiting"], call.lord["userdata"]["uid"].integer());
    call.lord["applications"].erase(gid);
}

void enterGuild(Call& call, Value guild, int rank) {
    for (const std::string& gid : call.lord["applications"].keys()) withdraw(call, gid);
    Value letters = Value::list();  // without those that have led him here
    for (const Value& letter : call.lord["mail"].rows())
        if (!letter["invites"].sameText(guild["gid"])) letters.push(letter);
    call.lord.set("mail", letters);
    tellMembers(call, guild, spokenNameOf(call.lord) + "加入了公会");
    guild["members"].set(call.lord["userdata"]["uid"].text(), rank);
    call.lord["userdata"].set("gid", guild["gid"]);
    fillBox(call);
    did(call, "guild");
}

}  // namespace qv
