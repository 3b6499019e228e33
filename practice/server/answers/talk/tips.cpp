// What a thing is, for those who touch it in a text: goods and soldiers by their number, or what another lord shows.
#include "constant/serverApi/card.h"
#include "practice/server/army/Troops.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Relics.h"

namespace qv {
namespace {

constexpr int kCommonTip = 1, kSoldierTip = 3;

Value shownBy(const Value& lord, const Value& bid) {
    if (const Value piece = findGear(lord, bid); piece.present()) return gearRecord(piece);
    if (const Value relic = lord["relics"][bid.text()]; relic.present()) return relicRecord(relic);
    if (const Value hero = findHero(lord, bid); hero.present()) {
        Value card = heroCard(lord, hero);
        card.set("base", card["base_info"]);
        return card;
    }
    return {};
}

Value about(Call& call) {
    const int cid = static_cast<int>(call.parm["cid"].num(call.parm["bid"].num()));
    if (const TroopKind troop = troopKind(cid); call.parm["type"].text() == "2" && troop.troopClass > 0)
        return reply({{"type", kSoldierTip}, {"card_info", troopRecord(call.lord, troop, troopsHeld(call.lord, cid))}});
    const Value owner = call.parm["owner"].present() ? call.server.world().lord(call.parm["owner"]) : call.lord;
    Value shown = shownBy(owner, call.parm["bid"]);
    if (!shown.present() && item(cid).present()) shown = itemRow(call.lord, cid);
    return shown.present() ? reply({{"type", kCommonTip}, {"card_info", shown}}) : refuse("它已经不在了");
}

}  // namespace

void tips(Server& server) { server.on(serverApi::cardinfo, about); }

}  // namespace qv
