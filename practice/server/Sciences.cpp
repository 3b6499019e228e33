#include "practice/server/Sciences.h"

#include "practice/server/Data.h"

namespace qv {

Value scienceKind(int tree) {
    const Value maps = practiceData("sciences")["maps"];
    for (std::size_t m = 0; m < maps.size(); ++m)
        for (std::size_t c = 0; c < maps.at(m)["columns"].size(); ++c) {
            const Value column = maps.at(m)["columns"].at(c);
            for (std::size_t i = 0; i < column.size(); ++i)
                if (column.at(i)["id"].is(tree)) return column.at(i);
        }
    return {};
}

int scienceLevel(const Value& lord, int tree) { return static_cast<int>(lord["sciences"][std::to_string(tree)].num()); }

double learned(const Value& lord, std::string_view gain) {
    double percent = 0;
    for (const std::string& tree : lord["sciences"].keys()) {
        const Value gives = scienceKind(std::stoi(tree))["gives"];
        if (gives.at(0).text() == gain) percent += gives.at(1).num() * lord["sciences"][tree].num();
    }
    return percent / 100;
}

}  // namespace qv
