#include "practice/server/worldmap/Lands.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Data.h"
#include "practice/server/army/Teams.h"
#include "practice/server/guild/Guilds.h"

namespace qv {
namespace {

constexpr int kSide = 1024, kFirstRival = 141, kSettled = 60;
constexpr int kMonsterOf100 = 5, kFieldOf100 = 4;

const Value& rules() { return practiceData("world"); }

unsigned mixed(int place, unsigned salt) {
    unsigned value = static_cast<unsigned>(place) * 2654435761U + salt * 40503U;
    value = (value ^ value >> 15) * 2246822519U;
    return (value ^ value >> 13) & 0x7FFFFFFF;
}

// Lots lie in rows; rivals have the even ones, lords the odd ones in the order of their coming.
int lot(int number) {
    const int inRow = rules()["lots"].integer();
    return placeAt({rules()["start"].at(0).integer() + 8 * (number % inRow),
                    rules()["start"].at(1).integer() + 6 * (number / inRow)});
}

Value changed(Call& call, int place) { return call.server.world().lands()[std::to_string(place)]; }

// The closer to the great wonder, the stronger what lives there.
int levelAt(int place) {
    const Point here = pointOf(place);
    const double far = std::hypot(here.x - rules()["middle"].at(0).num(), here.y - rules()["middle"].at(1).num());
    return std::clamp(static_cast<int>((210 - far) / 8), 0, 24) + 1 + static_cast<int>(mixed(place, 7) % 6);
}

bool isBesideCity(Call& call, int place) {
    const Point here = pointOf(place);
    for (int y = here.y - 1; y <= here.y + 1; ++y)
        for (int x = here.x - 1; x <= here.x + 1; ++x)
            if (const Owner owner = ownerOf(call, placeAt({x, y})); owner.lord.present() || owner.rival > 0)
                return true;
    return false;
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

int placeNamed(const Call& call) { return call.parm["id"].integer(); }

int homeOf(Call& call, const Owner& owner) {
    if (owner.rival > 0) return lot(2 * (owner.rival - kFirstRival));
    Value user = owner.lord["userdata"];
    if (!user["settled"].is(1)) {
        user.set("settled", 1);
        user.set("world_loc", lot(2 * static_cast<int>(call.server.world().number("lot")) - 1));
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
    const int inRow = rules()["lots"].integer();
    const int column = (here.x - rules()["start"].at(0).integer()) / 8;
    const int number = (here.y - rules()["start"].at(1).integer()) / 6 * inRow + column;
    const bool rivals =
        number >= 0 && number % 2 == 0 && number / 2 < kSettled && column < inRow && lot(number) == place;
    return {{}, rivals ? kFirstRival + number / 2 : 0};
}

bool isFree(Call& call, int place) {
    const Point here = pointOf(place);
    for (int y = here.y - 2; y <= here.y + 2; ++y)
        for (int x = here.x - 2; x <= here.x + 2; ++x)
            if (landAt(call, placeAt({x, y})).kind != LandKind::None) return false;
    return place > 0 && place % 2 == 0;
}

Land landAt(Call& call, int place) {
    if (place == 0) return {};
    for (std::size_t i = 0; i < rules()["sites"].size(); ++i)
        if (rules()["sites"].at(i).at(0).is(place)) return {LandKind::Site, 30, static_cast<int>(i), 0, {}};
    if (place % 2 == 0) {
        const Owner owner = ownerOf(call, place);
        if (owner.rival > 0) return {LandKind::City, rivalOf(owner.rival).level, 0, 0, owner};
        if (!owner.lord.present()) return {};
        return {LandKind::City, owner.lord["userdata"]["v_level"].integer(), 0, 0, owner};
    }
    const unsigned thrown = mixed(place, 1) % 100;
    if (thrown >= kMonsterOf100 + kFieldOf100 || isBesideCity(call, place)) return {};
    const Value change = changed(call, place);
    if (change["until"].num() > call.now) return {};
    const bool monster = thrown < kMonsterOf100;
    const Value rows = rules()[monster ? "monsters" : "fields"];
    Land land{monster ? LandKind::Monster : LandKind::Field,
              levelAt(place),
              static_cast<int>(mixed(place, 3) % rows.size()),
              0,
              {}};
    if (!monster)
        land.amount =
            std::max(0.0, rows.at(static_cast<std::size_t>(land.row)).at(2).num() * land.level - change["taken"].num());
    return land;
}

Value landRecord(Call& call, int place) {
    const Land land = landAt(call, place);
    const Value row =
        rules()[land.kind == LandKind::Monster ? "monsters" : "fields"].at(static_cast<std::size_t>(land.row));
    Value record = Value{{"id", place}, {"lev", land.level}};
    switch (land.kind) {
        case LandKind::Monster:
            record.merge({{"type", 1}, {"name", row.at(1)}, {"ico", row.at(0)}, {"skill_id", row.at(2)}});
            return record;
        case LandKind::Field:
            record.merge({{"type", 103},
                          {"name", row.at(1)},
                          {"ico", land.row + 1},
                          {"num", land.amount},
                          {"btn", Value::list({2, 20})}});
            return record;
        case LandKind::City: {
            const bool own = land.owner.lord.same(call.lord);
            const Value user = land.owner.lord["userdata"];
            record.merge(Value::record(
                {{"type", 104},
                 {"uid", land.owner.rival > 0 ? Value(rivalOf(land.owner.rival).uid()) : user["uid"]},
                 {"gid", land.owner.rival > 0 ? Value(guildOfRival(land.owner.rival)) : user["gid"]},
                 {"name", land.owner.rival > 0 ? Value(rivalOf(land.owner.rival).name) : user["nickname"]},
                 {"ico", std::clamp(land.level / 10 + 1, 1, 4)},
                 {"btn", own ? Value::list({20}) : Value::list({1, 4, 20})}}));
            return record;
        }
        default:
            return {};
    }
}

void clearLand(Call& call, int place, double seconds) {
    call.server.world().lands().set(std::to_string(place), Value{{"until", call.now + seconds}});
}

void takeFrom(Call& call, int place, double amount) {
    const double taken = changed(call, place)["taken"].num() + amount;
    if (amount >= landAt(call, place).amount) return clearLand(call, place, 4 * rules()["away"].num());
    call.server.world().lands().set(std::to_string(place), Value{{"taken", taken}});
}

double landPower(const Land& land) {
    if (land.owner.rival > 0) return powerOf(rivalOf(land.owner.rival));
    if (land.owner.lord.present()) return teamPower(land.owner.lord, "1");
    return rules()["power"].num() * std::pow(rules()["growth"].num(), land.level - 1);
}

}  // namespace qv
