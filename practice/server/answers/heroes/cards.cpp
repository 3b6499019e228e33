// Everything that has a picture, by kind: for those who draw or check them.
#include "practice/server/Data.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

Value cardsOf(int type) {
    Value cards = Value::list(), goods = Value::list();
    switch (type) {
        case 1:
            for (const bool undead : {false, true})
                for (const int cid : heroKinds(undead)) cards.push(heroFace(heroKind(cid)));
            return cards;
        case 2:
            for (const int race : {1, 2})
                for (const int cid : troopsOf(race)) cards.push(troopRecord({}, troopKind(cid), 1));
            return cards;
        case 4:
            for (const Value& kind : practiceData("gear")["kinds"].rows())
                goods.push(Value::list({"gear", kind.at(0)}));
            break;
        case 5:
            for (int kind = 1; kind <= static_cast<int>(practiceData("gems")["kinds"].size()); ++kind)
                for (int level = 1; level <= 3; ++level) goods.push(Value::list({kind * 10 + level, 1}));
            break;
        case 9:
            for (const Value& thing : practiceData("items")["items"].rows()) goods.push(Value::list({thing["cid"], 1}));
            break;
        default:
            for (const std::string& money : practiceData("items")["money"].keys())
                goods.push(Value::list({money, 100}));
            break;
    }
    return awardFaces(goods);
}

}  // namespace

void cards(Server& server) {
    const std::string base(pathOf(server.settings().base));
    server.onOpen(base + "/card/card_dex", [](const Value& parm) {
        return Value{{"ok", 1}, {"data", cardsOf(parm["type"].integer())}};
    });
}

}  // namespace qv
