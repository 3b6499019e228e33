#include "practice/server/gear/Gems.h"

#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "practice/server/Data.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("gems"); }
Value kindOf(int number) { return number < 10 || number % 10 == 0 ? Value() : rules()["kinds"].at(number / 10 - 1); }

double gives(int number) {
    return std::round(kindOf(number).at(2).num() * std::pow(rules()["growth"].num(), number % 10 - 1));
}

Value line(int number) {
    const Value values = practiceData("heroes")["values"], kind = kindOf(number);
    for (const Value& row : values.rows())
        if (row.at(0).sameText(kind.at(1)))
            return Value{{"title", row.at(1)}, {"content", "+" + numberText(gives(number))}};
    return {};
}

int placed(const Value& piece, int place) { return piece["stones"][std::to_string(place)].integer(); }

}  // namespace

Value gem(int number) {
    const Value kind = kindOf(number);
    if (!kind.present()) return {};
    const int level = number % 10;
    return Value::record(
        {{"cid", number},
         {"ico", number},
         {"kind", 4},
         {"sort", std::min(5, (level + 1) / 2)},
         {"name", rules()["levels"].at(level - 1).text() + kind.at(0).text()},
         {"sale", 50 * std::pow(2.5, level - 1)},
         {"desc", kind.at(3)},
         {"gives", line(number)}});
}

double gemsGive(const Value& piece, std::string_view value) {
    double sum = 0;
    for (int place = 1; place <= kGemPlaces; ++place)
        if (const int number = placed(piece, place); number > 0 && kindOf(number).at(1).text() == value)
            sum += gives(number);
    return sum;
}

bool isGemPlaceOpen(const Value& piece, int place) {
    return place >= 1 && place <= kGemPlaces && piece["level"].num() >= rules()["opens"].at(place - 1).num();
}

Value gemPlaces(const Value& piece) {
    Value places = Value::record();
    for (int place = 1; place <= kGemPlaces; ++place) {
        const int number = placed(piece, place);
        Value shown = Value{{"name", "宝石孔"}, {"sort", 1}, {"status", 1}, {"title", "可镶嵌"}};
        if (!isGemPlaceOpen(piece, place)) {
            const std::string needs = rules()["opens"].at(place - 1).text();
            shown.merge({{"status", 2}, {"title", needs + "级"}});
        }
        if (number > 0) {
            const Value thing = gem(number), gives = line(number);
            Value stone = face(faceKind::kStone, number, thing["name"].text(), thing["sort"].integer());
            stone.merge(
                {{"cid", number},
                 {"bid", piece["bid"].num() * 10 + place},
                 {"title", gives["title"]},
                 {"content", gives["content"]}});
            shown = Value::record(
                {{"name", thing["name"]}, {"sort", thing["sort"]}, {"stone_data", stone}, {"info", gives}});
        }
        places.set(std::to_string(place), shown);
    }
    return places;
}

Value gemHints(const Value& lord, const Value& piece) {
    Value hints = Value::record();
    for (int place = 1; place <= kGemPlaces; ++place) {
        const int held = placed(piece, place);
        int best = 0;
        for (const std::string& cid : lord["bag"].keys())
            if (const int number = std::atoi(cid.c_str());
                gem(number).present() && (held == 0 || number / 10 == held / 10))
                best = std::max(best, number % 10);
        hints.set(std::to_string(place), isGemPlaceOpen(piece, place) && best > held % 10 ? 1 : 0);
    }
    return hints;
}

}  // namespace qv
