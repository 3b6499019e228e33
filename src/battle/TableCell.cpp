#include "battle/TableCell.h"

#include <algorithm>
#include <charconv>

namespace qv::fight {

std::string_view trimmed(std::string_view text) {
    const std::size_t first = text.find_first_not_of(' ');
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

std::vector<std::string_view> split(std::string_view text, char by) {
    std::vector<std::string_view> parts;
    for (std::size_t at = 0; at <= text.size();) {
        const std::size_t end = std::min(text.find(by, at), text.size());
        parts.push_back(trimmed(text.substr(at, end - at)));
        at = end + 1;
    }
    return parts;
}

bool TableCell::take(std::string_view sign) {
    if (!rest_.starts_with(sign)) return false;
    rest_ = trimmed(rest_.substr(sign.size()));
    return true;
}

double TableCell::number() {
    double value = 0;
    const auto [end, error] = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value);
    if (error != std::errc()) {
        fault();
        return 0;
    }
    rest_ = trimmed(rest_.substr(static_cast<std::size_t>(end - rest_.data())));
    return value;
}

std::string_view TableCell::word() {
    const std::string_view word = rest_.substr(0, rest_.find(' '));
    rest_ = trimmed(rest_.substr(word.size()));
    return word;
}

std::string_view TableCell::name() {
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    const auto end = std::ranges::find_if_not(rest_, isLetter);
    const std::string_view name = rest_.substr(0, static_cast<std::size_t>(end - rest_.begin()));
    rest_ = trimmed(rest_.substr(name.size()));
    return name;
}

char TableCell::letter() {
    const std::string_view letter = name();
    if (letter.size() == 1 && letter[0] >= 'a' && letter[0] <= 'z') return letter[0];
    fault();
    return '\0';
}

void TableCell::fault() {
    faults_.push_back(place_ + ": cannot read \"" + std::string(rest_) + "\"");
    rest_ = {};
}

}  // namespace qv::fight
