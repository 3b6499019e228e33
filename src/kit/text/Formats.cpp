#include "kit/text/Formats.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

namespace qv::qvdisplay {

namespace {

constexpr std::int64_t kMinute = 60, kHour = 3600, kDay = 86400;
constexpr double kThousand = 1000, kMillion = 1000000;

std::int64_t wholeSeconds(const Value& seconds) {
    constexpr double kLongest = 1e15;
    return static_cast<std::int64_t>(std::clamp(seconds.num(), 0.0, kLongest));
}

std::string two(std::int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string clock(std::int64_t hours, std::int64_t seconds, bool showHours) {
    const std::string rest = two(seconds / kMinute % 60) + ":" + two(seconds % kMinute);
    return showHours ? two(hours) + ":" + rest : rest;
}

}  // namespace

std::string formatTime(const Value& seconds, Hours mode) {
    if (!seconds.present()) return {};
    const std::int64_t time = wholeSeconds(seconds), days = time / kDay, hours = time % kDay / kHour;
    const bool showHours = mode == Hours::Always || (mode == Hours::WhenNeeded && hours > 0);
    return (days > 0 ? std::to_string(days) + "d " : "") + clock(hours, time, showHours);
}

std::string hourformatTime(const Value& seconds) {
    if (!seconds.present()) return {};
    const std::int64_t time = wholeSeconds(seconds), hours = time / kHour;
    return clock(hours, time, hours > 0);
}

std::string formatDay(const Value& seconds) {
    if (!seconds.present()) return {};
    const std::int64_t time = wholeSeconds(seconds), days = time / kDay, hours = time % kDay / kHour;
    return days > 0 ? std::to_string(days) + "d " + two(hours) + "h" : clock(hours, time, true);
}

std::string formatNumber(const Value& amount) {
    if (!amount.isNumber()) return amount.text();
    const double size = std::abs(amount.num());
    const std::string sign = amount.num() < 0 ? "-" : "";
    if (size >= kMillion) return sign + numberText(getPreciseDecimal(size / kMillion, 2)) + "M";
    if (size >= kThousand) return sign + numberText(getPreciseDecimal(size / kThousand, 2)) + "K";
    return amount.text();
}

std::string stringFormatUnit(const Value& count) {
    std::string text = count.text("0");
    const std::size_t first = text.starts_with('-') ? 1 : 0;
    for (std::size_t end = std::min(text.find('.'), text.size()); end > first + 3;) text.insert(end -= 3, 1, ',');
    return text;
}

std::string formatnumberthousands(const Value& number) { return stringFormatUnit(number.num()); }

SplitNumber splitNumber(double amount) {
    const double size = std::abs(amount);
    if (size < kThousand) return {.whole = amount};
    const bool millions = size >= kMillion;
    const double shown = getPreciseDecimal(size / (millions ? kMillion : kThousand), 1), whole = std::floor(shown);
    return {whole, static_cast<int>(std::lround((shown - whole) * 10)), millions ? 'm' : 'k'};
}

double getPreciseDecimal(double number, int decimals) {
    char text[400];
    std::snprintf(text, sizeof text, "%.*f", std::clamp(decimals, 0, 20), number);
    return std::strtod(text, nullptr);
}

double round(double number) { return std::floor(number + 0.5); }
bool isInterger(const Value& value) { return value.isNumber() && value.num() == std::trunc(value.num()); }

}  // namespace qv::qvdisplay
