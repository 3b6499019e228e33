// Small operations on texts.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace qv {

std::vector<std::string> split(std::string_view text, std::string_view separator);  // "a,,b": "a", "", "b"
std::string_view ltrim(std::string_view text);  // blanks and line breaks at the beginning,
std::string_view rtrim(std::string_view text);  // at the end,
std::string_view trim(std::string_view text);   // at both
std::string replaceAll(std::string text, std::string_view what, std::string_view with);
std::string oneLine(std::string text);              // line breaks and tabs become blanks
std::string ucfirst(std::string text);              // the first byte in upper case
int getTotalNumberOfString(std::string_view text);  // sum of its bytes

// For web pages
std::string htmlspecialchars(std::string text);         // & " ' < > become entities
std::string restorehtmlspecialchars(std::string text);  // and characters again
std::string nl2br(std::string text);
std::string text2html(std::string text);  // looks on a page as it is: blanks, tabs and line breaks, too

}  // namespace qv
