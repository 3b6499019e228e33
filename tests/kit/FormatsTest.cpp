#include <doctest/doctest.h>

#include "kit/text/Formats.h"

using namespace qv;
using namespace qv::qvdisplay;

TEST_CASE("times are written as players read them") {
    struct Case {
        Value seconds;
        const char *asNeeded, *withHours, *withoutHours, *hoursOnly, *days;
    };
    const Case cases[] = {
        {{}, "", "", "", "", ""},
        {-5, "00:00", "00:00:00", "00:00", "00:00", "00:00:00"},
        {59.7, "00:59", "00:00:59", "00:59", "00:59", "00:00:59"},
        {"3725", "01:02:05", "01:02:05", "02:05", "01:02:05", "01:02:05"},
        {86400, "1d 00:00", "1d 00:00:00", "1d 00:00", "24:00:00", "1d 00h"},
        {90061, "1d 01:01:01", "1d 01:01:01", "1d 01:01", "25:01:01", "1d 01h"},
        {360000, "4d 04:00:00", "4d 04:00:00", "4d 00:00", "100:00:00", "4d 04h"},
    };
    for (const Case& c : cases) {
        CAPTURE(c.seconds.text());
        CHECK(formatTime(c.seconds) == c.asNeeded);
        CHECK(formatTime(c.seconds, Hours::Always) == c.withHours);
        CHECK(formatTime(c.seconds, Hours::Never) == c.withoutHours);
        CHECK(hourformatTime(c.seconds) == c.hoursOnly);
        CHECK(formatDay(c.seconds) == c.days);
    }
}

TEST_CASE("amounts are shortened, in texts and for digits cut from pictures") {
    struct Case {
        Value amount;
        const char* text;
        double whole;
        int tenths;
        char unit;
    };
    const Case cases[] = {
        {999, "999", 999, 0, 0},       {-5, "-5", -5, 0, 0},       {1000, "1K", 1, 0, 'k'},
        {1234, "1.23K", 1, 2, 'k'},    {9999, "10K", 10, 0, 'k'},  {999999, "1000K", 1000, 0, 'k'},
        {1234567, "1.23M", 1, 2, 'm'}, {1999999, "2M", 2, 0, 'm'}, {-1500, "-1.5K", 1, 5, 'k'},
    };
    for (const Case& c : cases) {
        CAPTURE(c.text);
        CHECK(formatNumber(c.amount) == c.text);
        const SplitNumber split = splitNumber(c.amount.num());
        CHECK(split.whole == c.whole);
        CHECK(split.tenths == c.tenths);
        CHECK(split.unit == c.unit);
    }
    CHECK(formatNumber("满") == "满");
    CHECK(stringFormatUnit(999) == "999");
    CHECK(stringFormatUnit(100000) == "100,000");
    CHECK(stringFormatUnit(1234567) == "1,234,567");
    CHECK(stringFormatUnit({}) == "0");
    CHECK(formatnumberthousands("1234567.89") == "1,234,567.89");
    CHECK(formatnumberthousands(-123) == "-123");
    CHECK(qvdisplay::round(2.5) == 3);
    CHECK(qvdisplay::round(-2.5) == -2);
}
