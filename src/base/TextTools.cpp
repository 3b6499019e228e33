#include "base/TextTools.h"

#include <algorithm>
#include <cctype>
#include <numeric>
#include <ranges>
#include <utility>

namespace qv {

namespace {

constexpr std::string_view kBlank = " \t\r\n";
constexpr std::pair<std::string_view, std::string_view> kEntities[] = {
    {"&", "&amp;"}, {"\"", "&quot;"}, {"'", "&#039;"}, {"<", "&lt;"}, {">", "&gt;"}};

}  // namespace

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    if (separator.empty()) return pieces;
    for (std::size_t end; (end = text.find(separator)) != std::string_view::npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::string_view ltrim(std::string_view text) {
    return text.substr(std::min(text.find_first_not_of(kBlank), text.size()));
}
std::string_view rtrim(std::string_view text) { return text.substr(0, text.find_last_not_of(kBlank) + 1); }
std::string_view trim(std::string_view text) { return ltrim(rtrim(text)); }

std::string replaceAll(std::string text, std::string_view what, std::string_view with) {
    if (what.empty()) return text;
    for (std::size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
    return text;
}

std::string oneLine(std::string text) {
    std::erase(text, '\r');
    std::ranges::replace_if(
        text, [](char sign) { return sign >= 0 && sign < ' '; }, ' ');
    return text;
}

std::string ucfirst(std::string text) {
    if (!text.empty()) text.front() = static_cast<char>(std::toupper(static_cast<unsigned char>(text.front())));
    return text;
}

int getTotalNumberOfString(std::string_view text) {
    return std::accumulate(
        text.begin(), text.end(), 0, [](int sum, char byte) { return sum + static_cast<unsigned char>(byte); });
}

std::string htmlspecialchars(std::string text) {
    for (const auto& [sign, entity] : kEntities) text = replaceAll(std::move(text), sign, entity);
    return text;
}

std::string restorehtmlspecialchars(std::string text) {
    for (const auto& [sign, entity] : kEntities | std::views::reverse)  // "&" last
        text = replaceAll(std::move(text), entity, sign);
    return text;
}

std::string nl2br(std::string text) { return replaceAll(std::move(text), "\n", "<br />"); }

std::string text2html(std::string text) {
    text = htmlspecialchars(replaceAll(std::move(text), "\t", "    "));
    return nl2br(replaceAll(std::move(text), " ", "&nbsp;"));
}

}  // namespace qv
