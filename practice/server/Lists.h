// Lists that requests write into one text, such as "9501:3;9502:1".
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace qv {

std::vector<std::string> parts(std::string_view text, char between);

struct Amount {
    std::string what;  // its number
    int number = 0;
};
// Only whole numbers above 0; a thing that is named twice stands in the list once, with the sum.
std::vector<Amount> amounts(std::string_view text, char between, char inside);

}  // namespace qv
