#include "practice/server/Lists.h"

#include <algorithm>

#include "base/Value.h"

namespace qv {

std::vector<std::string> parts(std::string_view text, char between) {
    std::vector<std::string> list;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(between), text.size());
        list.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return list;
}

std::vector<Amount> amounts(std::string_view text, char between, char inside) {
    constexpr double kMost = 1e6;  // of each thing
    std::vector<Amount> list;
    for (const std::string& part : parts(text, between)) {
        const std::vector<std::string> pair = parts(part, inside);
        const double number = pair.size() == 2 ? Value(pair[1]).num() : 0;
        if (number < 1 || number > kMost) continue;
        const std::string what = std::to_string(Value(pair[0]).integer());  // "07" and "7" are one thing
        const auto known = std::ranges::find(list, what, &Amount::what);
        if (known == list.end())
            list.push_back({what, static_cast<int>(number)});
        else
            known->number = static_cast<int>(std::min(kMost, known->number + number));
    }
    return list;
}

}  // namespace qv
