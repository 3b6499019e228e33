#include "practice/server/lord/Relics.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "practice/server/Data.h"
#include "practice/server/Records.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("artifacts"); }
Value kindOf(const Value& relic) { return rules()["kinds"].at(relic["kind"].integer() - 1); }
double mainShare(const Value& relic) { return kindOf(relic).at(2).num() * (relic["quality"].num() + 1); }
std::string percent(double share) { return "+" + numberText(std::round(share * 1000) / 10) + "%"; }

// The better a piece, the more lines it has, each another one, and the more they give.
Value randomLines(int quality) {
    Value lines = Value::list(), others = rules()["lines"].copy();
    for (int i = 0; i <= std::min(quality, 4); ++i) {
        const int drawn = randomBelow(static_cast<int>(others.size()));
        const Value line = others.at(drawn);
        others.eraseAt(drawn);
        const int part = 60 + randomBelow(41);
        lines.push(Value::list({line.at(0), line.at(1).num() * (quality + 1) * part / 100, part}));
    }
    return lines;
}

}  // namespace

Value addRelic(Call& call, int kind, int quality) {
    const std::int64_t bid = 70000 + call.server.world().number("relic");
    const int grade = quality >= 0 ? quality : std::min({randomBelow(6), randomBelow(6), randomBelow(6)}) + 1;
    const Value relic = Value{
        {"bid", bid},
        {"kind", kind > 0 ? kind : 1 + randomBelow(kRelicKinds)},
        {"quality", std::min(grade, 5)},
        {"lines", randomLines(std::min(grade, 5))}};
    recordIn(call.lord, "relics").set(std::to_string(bid), relic);
    return relic;
}

Value wornRelic(const Value& lord, int kind) {
    for (const Value& relic : entriesOf(lord["relics"]))
        if (relic["worn"].is(1) && relic["kind"].is(kind)) return relic;
    return {};
}

Value relicRecord(const Value& relic) {
    const auto quality = static_cast<std::size_t>(relic["quality"].num());
    Value lines = Value::list();
    for (std::size_t i = 0; i < relic["lines"].size(); ++i) {
        const Value line = relic["lines"].at(i);
        const auto colour = static_cast<std::size_t>(std::clamp((line.at(2).num() - 55) / 9, 0.0, 5.0));
        lines.push(
            {{"title", gainName(line.at(0))},
             {"title_color", "#FFFFFF"},
             {"content", percent(line.at(1).num())},
             {"content_color", rules()["colours"].at(colour)},
             {"position", i + 1}});
    }
    const int kind = relic["kind"].integer();
    Value shown = face(
        faceKind::kEquipMaster, 700 + kind, rules()["adjectives"].at(quality).text() + kindOf(relic).at(0).text(),
        static_cast<int>(quality));
    shown.merge(Value::record(
        {{"bid", relic["bid"]},
         {"equip_type", kind},
         {"num", 1},
         {"func", "25"},
         {"is_lock", relic["locked"].is(1) ? 1 : 0},
         {"main_attr_max", "[color=#B9A37A]上限" + percent(kindOf(relic).at(2).num() * 6) + "[/color]"},
         {"main_attr",
          gainName(kindOf(relic).at(1)).text() + " [color=#A9D86E]" + percent(mainShare(relic)) + "[/color]"},
         {"base", lines},
         {"replace_cost_money",
          {{"type", 1}, {"num", rules()["refining"].num() * static_cast<double>(quality + 1)}}}}));
    return shown;
}

void relicsGive(const Value& lord, const AddGain& add) {
    for (const Value& relic : entriesOf(lord["relics"])) {
        if (!relic["worn"].is(1)) continue;
        add(kindOf(relic).at(1), mainShare(relic));
        for (const Value& row : relic["lines"].rows()) add(row.at(0), row.at(1).num());
    }
}

}  // namespace qv
