#include "practice/server/research/Sciences.h"

#include "practice/server/Data.h"

namespace qv {

Value scienceKind(int tree) {
    const Value maps = practiceData("sciences")["maps"];
    for (const Value& row : maps.rows())
        for (const Value& column : row["columns"].rows()) {
            for (const Value& row : column.rows())
                if (row["id"].is(tree)) return row;
        }
    return {};
}

int scienceLevel(const Value& lord, int tree) { return lord["sciences"][std::to_string(tree)].integer(); }

void researchGives(const Value& lord, const AddGain& add) {
    for (const std::string& tree : lord["sciences"].keys()) {
        const Value gives = scienceKind(std::stoi(tree))["gives"];
        add(gives.at(0), gives.at(1).num() * lord["sciences"][tree].num() / 100);
    }
}

}  // namespace qv
