#include "practice/server/Data.h"

#include <map>
#include <stdexcept>

#include "base/WholeFile.h"
#include "native/DataFolder.h"

namespace qv {

const Value& practiceData(std::string_view name) {
    thread_local std::map<std::string, Value, std::less<>> tables;  // a Value belongs to one thread
    if (const auto known = tables.find(name); known != tables.end()) return known->second;
    const std::string file = dataFolder("practice_data", PRACTICE_DATA) + "/" + std::string(name) + ".json";
    std::string error = "cannot be read";
    const auto content = readWholeFile(file);
    const auto table = content ? Value::parse(*content, &error) : std::nullopt;
    if (!table) throw std::runtime_error(file + ": " + error);
    return tables.emplace(name, *table).first->second;
}

Value forPeople(const Value& data, bool undead) {
    if (data["living"].present()) return data[undead ? "undead" : "living"];
    Value chosen = data.copy();
    for (const std::string& name : chosen.keys()) chosen.set(name, forPeople(data[name], undead));
    for (std::size_t i = 0; i < data.size() && data.isList(); ++i) chosen.setAt(i, forPeople(data.at(i), undead));
    return chosen;
}

}  // namespace qv
