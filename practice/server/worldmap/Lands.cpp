#include "practice/server/worldmap/Lands.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "base/Entries.h"
#include "constant/gameSys.h"
#include "constant/marchSys.h"
#include "constant/moneySys.h"
#include "constant/tiledSys.h"
#include "practice/art/Terrain.h"
#include "practice/server/Data.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/worldmap/Beasts.h"
#include "practice/server/worldmap/Camps.h"
#include "practice/server/worldmap/Onlookers.h"
#include "practice/server/worldmap/Raids.h"

namespace qv {
namespace {

constexpr int kSide = 1024, kLotWidth = 8, kLotHeight = 6;
constexpr int kMonsterOf100 = 6, kFieldOf100 = 7, kRuinOf100 = 4;  // before the crowded ones go

const Value& rules() { return practiceData("world"); }

unsigned mixed(int place, unsigned salt) {
    unsigned value = static_cast<unsigned>(place) * 2654435761U + salt * 40503U;
    value = (value ^ value >> 15) * 2246822519U;
    return (value ^ value >> 13) & 0x7FFFFFFF;
}

const Value rowsOf(LandKind kind) {
    return rules()
        [kind == LandKind::Monster ? "monsters"
         : kind == LandKind::Ruin  ? "ruins"
         : kind == LandKind::Camp  ? "camps"
                                   : "fields"];
}

// By what was thrown for the cell; some ruins are inhabited.
LandKind kindAt(int place, unsigned thrown) {
    if (thrown < kMonsterOf100) return LandKind::Monster;
    if (thrown < kMonsterOf100 + kFieldOf100) return LandKind::Field;
    return mixed(place, 15) % 2 == 1 ? LandKind::Camp : LandKind::Ruin;
}

// Even rows are shifted by one step to the right.
int shift(int row) { return row % 2 == 0 ? 1 : 0; }

bool isShut(Point at) {  // water or mountains
    const int x = at.x + shift(at.y), y = at.y;
    if ((x + y) % 2 == 0) return art::isShut(x, y);
    return art::isShut(x, y - 1) || art::isShut(x, y + 1) || art::isShut(x - 1, y) || art::isShut(x + 1, y);
}

Point beside(Point at, int right, int up) {
    const int row = at.y - up;
    return {at.x + shift(at.y) + right - shift(row), row};
}

// Neighbours would hide each other: the one that threw less stays.
bool isCrowded(int place, unsigned thrown) {
    constexpr Point kNear[] = {{1, 1}, {-1, 1}, {1, -1}, {-1, -1}, {0, 2}, {0, -2}};
    return std::ranges::any_of(kNear, [&](Point way) {
        const int there = placeAt(beside(pointOf(place), way.x, way.y));
        return there % 2 == 1 && std::pair(mixed(there, 1) % 100, there) < std::pair(thrown, place);
    });
}

// Lots lie in crooked rows; lords have the odd ones from the middle on in the order of their coming. Each has a rival
// within sight, from the even lot before.
int lot(int number) {
    if (number % 2 == 0) return placeAt(beside(pointOf(lot(number + 1)), -3, 1));
    const int inRow = rules()["lots"].integer();
    const unsigned crooked = mixed(number, 11);
    return placeAt(
        {rules()["start"].at(0).integer() + kLotWidth * (number % inRow) + 2 * static_cast<int>(crooked % 3) - 2,
         rules()["start"].at(1).integer() + kLotHeight * (number / inRow) + static_cast<int>(crooked / 3 % 3) - 1});
}

int lotAt(Point at) {  // below 0: none
    const int inRow = rules()["lots"].integer();
    const int x = at.x - rules()["start"].at(0).integer() + kLotWidth / 2,
              y = at.y - rules()["start"].at(1).integer() + kLotHeight / 2;
    if (x < 0 || y < 0) return -1;
    for (int column = std::max(0, x / kLotWidth - 1); column <= std::min(inRow - 1, x / kLotWidth); ++column)
        if (const int number = y / kLotHeight * inRow + column; lot(number) == placeAt(at)) return number;
    return -1;
}

// The strong live among the weak: 13 and 77 undo each other.
int rivalOnLot(int number) {
    return number < 0 || number % 2 == 1 || number >= 2 * kRivals ? 0 : number / 2 * 13 % kRivals + 1;
}
int lotOfRival(int rival) { return 2 * ((rival - 1) * 77 % kRivals); }

int nextFreeLot(Server& server) {
    const int inRow = rules()["lots"].integer();
    int number = 0;
    do number = inRow * inRow / 2 + inRow / 2 + 2 * static_cast<int>(server.world().number("lot")) - 1;
    while (isShut(pointOf(lot(number))));
    return lot(number);
}

Value changed(Call& call, int place) { return call.server.world().lands()[std::to_string(place)]; }

// The farther from where new lords settle, the stronger what lives there.
int levelAt(int place) {
    const Point here = pointOf(place);
    const double far = std::hypot(here.x - rules()["middle"].at(0).num(), here.y - rules()["middle"].at(1).num());
    return std::clamp(static_cast<int>((far - 24) / 8), 0, 24) + 1 + static_cast<int>(mixed(place, 7) % 6);
}

// Fields are richer from belt to belt towards the middle of the world, as the small map tells.
int fieldLevelAt(int place) {
    constexpr double kMiddle = kSide / 2.0, kTips = 503;  // from there to the outermost belt's tips
    const Point here = pointOf(place);
    const double far = (std::abs(here.x - kMiddle) + std::abs(here.y - kMiddle)) / kTips;
    int belt = 1;
    for (const Value& edge : rules()["belts"].rows()) belt += far <= edge.num();
    return belt + static_cast<int>(mixed(place, 7) % 3);
}

// Other lords build too: a level every few hours since the first look at the map.
int grownLevel(Call& call, int rival) {
    constexpr double kLevelTime = 7200;
    Value lands = call.server.world().lands();
    if (!lands["since"].present()) lands.set("since", call.now);
    const double levels = (call.now - lands["since"].num()) / (kLevelTime * (1 + rival % 4));
    return std::min(60, rivalOf(rival).level + static_cast<int>(levels));
}

bool isBesideSite(Point here) {
    constexpr int kRoom = 5;
    for (const Value& site : rules()["sites"].rows()) {
        const Point there = pointOf(Value(site).at(0).integer());
        if (std::abs(there.x - here.x) + std::abs(there.y - here.y) <= kRoom) return true;
    }
    return false;
}

bool isBesideCity(Call& call, int place) {
    const Point here = pointOf(place);
    for (int y = here.y - 1; y <= here.y + 1; ++y)
        for (int x = here.x - 1; x <= here.x + 1; ++x)
            if (const Owner owner = ownerOf(call, placeAt({x, y})); owner.lord.present() || owner.rival > 0)
                return true;
    return false;
}

Value cityButtons(const Call& call, const Owner& owner, bool mate) {
    if (owner.lord.same(call.lord))
        return call.lord["userdata"]["gid"].num() > 0 ? Value::list({33, 20}) : Value::list({20});
    return mate ? Value::list({7, 9, 20}) : Value::list({1, 4, 13, 20});
}

// A broken wall burns until it is whole again.
double secondsToBurn(const Value& wall) {
    const double missing = wall["max"].num() - wall["value"].num();
    return missing > 0 ? std::ceil(missing / std::max(wall["spd"].num(), 1.0) * 3600) : 0;
}

// A lord's, or that of a rival.
Value cityRecord(Call& call, const Owner& owner) {
    const bool mate = isMate(call, owner);
    Value city = Value{{"type", TILED_TYPE_USER}, {"btn", cityButtons(call, owner, mate)}};
    if (owner.rival > 0) {
        const Rival rival = rivalOf(owner.rival);
        city.merge(Value::record(
            {{"uid", rival.uid()},
             {"gid", guildOfRival(call, owner.rival)},
             {"name", rival.name},
             {"ico", rival.undead ? gameSys::kRACE_NODIE : gameSys::kRACE_HUMAN}}));
    } else {
        const Value user = owner.lord["userdata"];
        city.merge(Value::record(
            {{"uid", user["uid"]}, {"gid", user["gid"]}, {"name", user["nickname"]}, {"ico", user["race"]}}));
        Value states = Value::list();
        if (const double peace = peaceOf(owner.lord, call.now); peace > 0)
            states.push({{"status", tiledState::kShielded}, {"time", std::ceil(peace)}});
        if (const double burns = secondsToBurn(user["wall_defence"]); burns > 0)  // is seen as long as it lasts
            states.push({{"status", tiledState::kBurning}, {"time", burns}});
        if (states.size() > 0) city.set("status_data", states);
    }
    if (mate) city.set("gid", call.lord["userdata"]["gid"]);
    return city;
}

// Whose army is at work in the field, and since when.
void addGathering(const Call& call, Value field, int place) {
    const Value lord = gathererAt(call, place);
    const Value army = marchAt(lord, place), user = lord["userdata"];
    if (!army["gathers"].present()) return;
    field.merge(
        {{"status", 1},
         {"btn", Value::list({lord.same(call.lord) ? 40 : 2, 20})},  // two: a single one would hide the gatherer's sign
         {"uid", user["uid"]},
         {"gid", user["gid"]},
         {"collect", {{"start", army["begintime"]}, {"spd", rules()["gathering"]}}}});
}

}  // namespace

Point pointOf(int place) { return {(place - 1) % kSide + 1, (place - 1) / kSide + 1}; }

int placeAt(Point point) {
    const bool inside = point.x >= 1 && point.x <= kSide && point.y >= 1 && point.y <= kSide;
    return inside ? (point.y - 1) * kSide + point.x : 0;
}

double distance(int from, int to) {
    const Point here = pointOf(from), there = pointOf(to);
    return 100 * std::hypot(here.x - there.x, here.y - there.y);
}

std::vector<int> ringAround(int place, int steps) {
    const Point middle = pointOf(place);
    std::vector<int> ring;
    for (int right = -steps; right <= steps; ++right)
        for (const int up : {steps - std::abs(right), std::abs(right) - steps})
            if (const int there = placeAt({middle.x + right, middle.y + up}); there > 0) ring.push_back(there);
    return ring;
}

int placeNamed(const Call& call, const char* field) {
    const int place = call.parm[field].integer();
    return place >= 1 && place <= kSide * kSide ? place : 0;
}

int homeOf(Call& call, const Owner& owner) {
    if (owner.rival > 0) return lot(lotOfRival(owner.rival));
    Value user = owner.lord["userdata"];
    if (!user["settled"].is(1)) {
        user.set("settled", 1);
        user.set("world_loc", nextFreeLot(call.server));
    }
    return user["world_loc"].integer();
}

Owner ownerOf(Call& call, int place) {
    if (place % 2 == 1 || place == 0) return {};
    for (const std::string& key : call.server.world().lords().keys())
        if (const Value lord = call.server.world().lords()[key];
            lord["userdata"]["settled"].is(1) && lord["userdata"]["world_loc"].is(place))
            return {lord, 0};
    const Point here = pointOf(place);
    const int rival = rivalOnLot(lotAt(here));
    return {{}, rival > 0 && isShut(here) ? 0 : rival};
}

bool isFree(Call& call, int place, int leaving) {
    const Point middle = pointOf(place);
    if (place <= 0 || place % 2 == 1 || isShut(middle)) return false;
    for (int up = -2; up <= 2; ++up)  // its four cells and all their corners
        for (int right = std::abs(up) - 2; right <= 2 - std::abs(up); ++right) {
            const int there = placeAt(beside(middle, right, up));
            if (there != leaving && landAt(call, there).kind != LandKind::None) return false;
        }
    return true;
}

Value rulesOf(const Land& land) { return rowsOf(land.kind).at(land.row); }

Land landAt(Call& call, int place) {
    if (place == 0) return {};
    for (std::size_t i = 0; i < rules()["sites"].size(); ++i)
        if (rules()["sites"].at(i).at(0).is(place)) return {LandKind::Site, 30, static_cast<int>(i), 0, {}};
    if (place % 2 == 0) {
        if (const Value boss = changed(call, place)["boss"]; boss["until"].num() > call.now)
            return {.kind = LandKind::Boss, .level = boss["lev"].integer(), .boss = boss};
        const Owner owner = ownerOf(call, place);
        if (owner.rival > 0) return {LandKind::City, grownLevel(call, owner.rival), 0, 0, owner};
        if (!owner.lord.present()) return {};
        return {LandKind::City, owner.lord["userdata"]["v_level"].integer(), 0, 0, owner};
    }
    const unsigned thrown = mixed(place, 1) % 100;
    if (thrown >= kMonsterOf100 + kFieldOf100 + kRuinOf100 || isCrowded(place, thrown) || isShut(pointOf(place)) ||
        isBesideSite(pointOf(place)) || isBesideCity(call, place))
        return {};
    const Value change = changed(call, place);
    if (change["until"].num() > call.now) return {};
    Land land{.kind = kindAt(place, thrown), .level = levelAt(place)};
    if (land.kind == LandKind::Field) land.level = fieldLevelAt(place);
    land.row = static_cast<int>(mixed(place, 3) % rowsOf(land.kind).size());
    if (land.kind == LandKind::Field || land.kind == LandKind::Ruin) {
        const int times = rulesOf(land).at(0).sameText(moneySys::kGems) ? 1 : land.level;  // gems are rare everywhere
        land.amount = std::max(0.0, rulesOf(land).at(2).num() * times - change["taken"].num());
    }
    return land;
}

int nearest(Call& call, LandKind kind) {
    constexpr int kFarthest = 60, kAround = 8;  // within this distance the weakest comes first
    const int home = homeOf(call, {call.lord, 0});
    std::set<int> taken;  // his own men see to those
    for (const Value& march : entriesOf(call.lord["marches"]))
        if (!march["status"].is(QUEUE_STATUS_BACK)) taken.insert(march["target"].integer());
    int best = 0, level = 0;
    for (int far = 2; far <= kFarthest && (best == 0 || far <= kAround); ++far)
        for (const int place : ringAround(home, far))
            if (const Land land = landAt(call, place);
                land.kind == kind && (best == 0 || land.level < level) && !taken.contains(place))
                best = place, level = land.level;
    return best;
}

Value landRecord(Call& call, int place) {
    const Land land = landAt(call, place);
    const Value row = rulesOf(land);
    Value record = Value{{"id", place}, {"lev", land.level}};
    switch (land.kind) {
        case LandKind::Monster:
            record.merge(
                {{"type", TILED_TYPE_MONSTER}, {"name", row.at(1)}, {"ico", row.at(0)}, {"skill_id", row.at(2)}});
            return record;
        case LandKind::Field:
            record.merge(
                {{"type", TILED_TYPE_RES},
                 {"name", row.at(1)},
                 {"ico", row.at(0)},
                 {"num", land.amount},
                 {"btn", Value::list({2, 20})}});
            addGathering(call, record, place);
            return record;
        case LandKind::Ruin:
            record.merge(
                {{"type", TILED_TYPE_Ruins},
                 {"name", row.at(1)},
                 {"ico", land.row + 1},
                 {"btn", Value::list({5, 20})}});
            return record;
        case LandKind::Camp:
            record.merge(
                {{"type", TILED_TYPE_Zhaomu},
                 {"name", row.at(1)},
                 {"ico", row.at(0)},
                 {"refresh", 1},  // his army may have come meanwhile
                 {"btn", marchAt(call.lord, place).present() ? Value::list({34, 40, 20}) : Value::list({6, 20})}});
            return record;
        case LandKind::Boss:
            record.merge(Value::record(
                {{"type", TILED_TYPE_GHBoss},
                 {"name", land.boss["name"]},
                 {"ico", land.boss["card"]},
                 {"uid", land.boss["uid"]},
                 {"gid", land.boss["gid"]},
                 {"blood", land.boss["blood"]},
                 {"time", std::ceil(land.boss["until"].num() - call.now)},
                 {"total_time", land.boss["lasts"]},
                 {"btn",
                  call.lord["userdata"]["gid"].same(land.boss["gid"]) ? Value::list({11, 13}) : Value::list({20})}}));
            return record;
        case LandKind::Site: {
            const Value site = rules()["sites"].at(land.row);
            record.merge({{"type", site.at(1)}, {"name", site.at(2)}, {"ico", site.at(3)}, {"btn", Value::list({20})}});
            return record;
        }
        case LandKind::City:
            record.merge(cityRecord(call, land.owner));
            return record;
        default:
            return {};
    }
}

Value gathererAt(const Call& call, int place) {
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        if (marchAt(lords[key], place)["gathers"].present()) return lords[key];
    return {};
}

void clearLand(Call& call, int place, double seconds) {
    call.server.world().lands().set(std::to_string(place), Value{{"until", call.now + seconds}});
}

void takeFrom(Call& call, int place, double amount) {
    const double taken = changed(call, place)["taken"].num() + amount;
    if (amount >= landAt(call, place).amount) return clearLand(call, place, 4 * rules()["away"].num());
    call.server.world().lands().set(std::to_string(place), Value{{"taken", taken}});
}

double hurtBoss(Call& call, int place, double share) {
    const Value boss = changed(call, place)["boss"];
    const double hurt = hurtBeast(call, boss, share);
    if (boss["blood"].num() <= 0) call.server.world().lands().erase(std::to_string(place));
    showToOthers(call, place);
    return hurt;
}

double landPower(const Land& land) {
    if (land.owner.rival > 0) return powerOf(garrisonOf(rivalOf(land.owner.rival)));
    if (land.owner.lord.present()) return defenceOf(land.owner.lord);
    if (land.kind == LandKind::Boss) return land.boss["power"].num();
    return rules()["power"].num() * std::pow(rules()["growth"].num(), land.level - 1);
}

bool isMate(Call& call, const Owner& owner) {
    const Value guild = ownGuild(call);
    if (!guild.present() || owner.lord.same(call.lord)) return false;
    return owner.rival > 0 ? isIn(guild, owner.rival) : owner.lord["userdata"]["gid"].same(guild["gid"]);
}

}  // namespace qv
