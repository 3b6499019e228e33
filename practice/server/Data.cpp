#include "practice/server/Data.h"

#include <map>
#include <stdexcept>

#include "base/WholeFile.h"

namespace qv {

const Value& practiceData(std::string_view name) {
    thread_local std::map<std::string, Value, std::less<>> tables;  // a Value belongs to one thread
    if (const auto known = tables.find(name); known != tables.end()) return known->second;
    const std::string file = std::string(PRACTICE_DATA "/") + std::string(name) + ".json";
    std::string error = "cannot be read";
    const auto content = readWholeFile(file);
    const auto table = content ? Value::parse(*content, &error) : std::nullopt;
    if (!table) throw std::runtime_error(file + ": " + error);
    return tables.emplace(name, *table).first->second;
}

}  // namespace qv
