// Small operations on texts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace qv {

std::vector<std::string> split(std::string_view text, std::string_view separator);  // "a,,b": "a", "", "b"
std::string_view trim(std::string_view text);                                       // blanks and line breaks
std::string replaceAll(std::string text, std::string_view what, std::string_view with);
std::string oneLine(std::string text);  // line breaks and tabs become blanks

}  // namespace qv
