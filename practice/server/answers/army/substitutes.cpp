// Another hero for a cell of the city's line-up, chosen like a thing from the bag.
#include "constant/serverApi/bag.h"
#include "constant/serverApi/card.h"
#include "practice/server/army/Teams.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr const char* kTeam = "1";

Value choices(Call& call) {
    std::vector<Value> rows;
    for (const Value& hero : heroesOf(call.lord)) {
        if (isInTeam(call.lord, hero["bid"])) continue;
        Value row = heroCard(call.lord, hero);
        row.merge({{"func", "10"}, {"base", row["base_info"]}});
        rows.push_back(row);
    }
    Value data = paged(rows, call.parm["page"], 20);
    data.set("msg", "没有可以上阵的英雄");
    return reply(data);
}

// The line-up with him in one of its cells, where he takes over the soldiers or comes alone.
std::string with(const Call& call, const Value& hero, bool alone) {
    std::string team;
    for (int number = 1; number <= kCells; ++number) {
        const Cell cell = cellOf(call.lord, kTeam, number);
        const bool his = call.parm["position"].sameText(number);
        if (!his && !cell.hero.present()) continue;
        team += std::to_string(number) + "_" + (his ? hero : cell.hero)["bid"].text() + "_" +
                std::to_string(cell.troop) + "_" + std::to_string(his && alone ? 0 : cell.number) + "|";
    }
    return team;
}

Value step(Call& call) {
    const Value hero = findHero(call.lord, call.parm["bid"]);
    if (!hero.present()) return refuse("没有这位英雄");
    if (arrange(call, kTeam, with(call, hero, false)).empty()) return {};
    const std::string fault = arrange(call, kTeam, with(call, hero, true));
    return fault.empty() ? Value() : refuse(fault);
}

}  // namespace

void substitutes(Server& server) {
    server.onKind(serverApi::choose_bag_list, 1, choices);
    server.onKind(serverApi::card_do_active, 1, step);
}

}  // namespace qv
