// reply-500k: a large reply is read, merged into the client's tables and announced to a screen that walks through it.
// Beside it the JSON library alone, which only reads the same text.
#include <rapidjson/document.h>

#include "app/player/PlayerTables.h"
#include "app/server/ReplyTables.h"
#include "base/Loop.h"
#include "base/Random.h"
#include "base/Value.h"
#include "bench/Bench.h"
#include "constant/eventSys.h"

using namespace qv;

namespace {

Value hero(Random& random, int id) {
    Value made = Value::record(
        {{"id", id},
         {"cid", 100 + random.randNumber(400)},
         {"name", "夏侯" + std::to_string(id)},
         {"ico", std::to_string(100 + random.randNumber(400))},
         {"desc", "擅长率领骑兵突袭敌军后排，首回合额外获得怒气"},
         {"rate", random.randNumber(1000) / 1000.0},
         {"lock", random.randNumber(2) == 1}});
    for (const char* const name :
         {"level", "quality", "star", "exp", "exp_max", "hp", "attack_1", "defence_1", "attack_2", "defence_2", "speed",
          "team_index", "status", "power"})
        made.set(name, random.randNumber(100000));
    Value equip = Value::list();
    for (int place = 1; place <= 4; ++place)
        equip.push(Value::record({{"type", place}, {"id", random.randNumber(9000)}, {"level", random.randNumber(90)}}));
    made.set("equip", equip);
    return made;
}

std::string reply() {
    constexpr std::size_t kSize = 500 * 1024;
    Random random(500);
    Value heroes = Value::list(), tables = Value::record({{"gold", 1234567}, {"nickname", "征战四方"}});
    const std::size_t each = hero(random, 100).json().size();
    for (int id = 1; static_cast<std::size_t>(id) * each < kSize; ++id) heroes.push(hero(random, id));
    for (int i = 0; i < 100; ++i) tables.set("field_" + std::to_string(i), i);
    tables.set("heroes", heroes);
    return Value::record({{"ok", 1}, {"userdata", tables}}).json();
}

double power() {  // of all heroes, as a screen sums it up
    const Value heroes = USER_DATA["heroes"];
    double sum = 0;
    for (std::size_t row = 0; row < heroes.size(); ++row) {
        const Value hero = heroes.at(row);
        sum += hero["power"].num() + hero["level"].num() + static_cast<double>(hero["name"].text().size());
        for (std::size_t place = 0; place < hero["equip"].size(); ++place)
            sum += hero["equip"].at(place)["level"].num();
    }
    return sum;
}

double libraryAlone(const std::string& text) {
    rapidjson::Document document;
    document.Parse(text.data(), text.size());
    return document["userdata"]["heroes"].Size();
}

const Bench measured("reply-500k", [] {
    const std::string text = reply();
    const SystemClock clock;
    Loop loop(clock);
    clearTables();
    volatile double kept = 0;
    loop.events.on(eventSys::NAME_USERDATA, [&](const Value&) { kept = power(); });
    return compare([&] { updateGlobalData(*Value::parse(text)); }, [&] { kept = libraryAlone(text); });
});

}  // namespace
