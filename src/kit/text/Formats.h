// Numbers and seconds as the short texts that the game shows: "1d 01:05:00", "12.5K", "1,200".
// Arguments come as the server sent them: absent seconds give an empty text.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv::qvdisplay {

enum class Hours { WhenNeeded, Always, Never };

std::string formatTime(const Value& seconds, Hours = Hours::WhenNeeded);  // 90061: "1d 01:01:01"
std::string hourformatTime(const Value& seconds);                         // 90061: "25:01:01"
std::string formatDay(const Value& seconds);                              // 90061: "1d 01h", below a day a full clock

std::string formatNumber(const Value& amount);           // 1234: "1.23K", 2000000: "2M"; texts stay as they are
std::string stringFormatUnit(const Value& count);        // 1234567: "1,234,567"
std::string formatnumberthousands(const Value& number);  // the same of anything; what is no number is 0

// An amount for digits cut from pictures: 12345 is 12, 3 and the unit 'k'.
struct SplitNumber {
    double whole = 0;
    int tenths = 0;
    char unit = 0;  // 0: small enough to be shown as it is
};
SplitNumber splitNumber(double amount);

double getPreciseDecimal(double number, int decimals = 0);
double round(double number);  // halves upwards: -2.5 gives -2
bool isInterger(const Value&);

}  // namespace qv::qvdisplay
