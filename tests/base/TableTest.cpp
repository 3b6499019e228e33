#include <doctest/doctest.h>

#include "base/TableTools.h"

using namespace qv;

namespace {

Value list(const char* json) { return *Value::parse(json); }

}  // namespace

TEST_CASE("lists and records are searched, thinned out and joined by value") {
    const auto after = [](const char* before, const auto& change) {
        Value table = list(before);
        change(table);
        return table.json();
    };
    CHECK(table::indexof(list("[5,7,7]"), 7) == 1);
    CHECK(table::indexof(list("[5,7,7]"), 7, 2) == 2);
    CHECK_FALSE(table::indexof(list("[5,7,7]"), "7"));
    CHECK(table::keyof(list(R"({"a":1,"b":2,"c":2})"), 2) == "b");
    CHECK(table::keyof(list(R"({"a":1})"), 2).empty());
    CHECK(after("[7,5,7,7]", [](Value& all) { CHECK(table::removebyvalue(all, 7) == 1); }) == "[5,7,7]");
    CHECK(after("[7,5,7,7]", [](Value& all) { CHECK(table::removebyvalue(all, 7, true) == 3); }) == "[5]");
    CHECK(after("[1,2,3]", [](Value& all) { table::insertto(all, list("[8,9]"), 3); }) == "[1,2,8,9]");
    CHECK(after("[1,2,3]", [](Value& all) { table::insertto(all, list("[8,9]")); }) == "[1,2,3,8,9]");
    CHECK(table::getMaxAndMinArray(list("[1]"), list("[2]")).first.json() == "[2]");
    CHECK(table::getMaxAndMinArray(list("[1,3]"), list("[2]")).first.json() == "[1,3]");

    const auto isOdd = [](const Value& value, const Value&) { return Value(value.integer() % 2 == 1); };
    const auto twice = [](const Value& value, const Value&) { return Value(value.integer() * 2); };
    CHECK(after("[1,2,3,4]", [&](Value& all) { table::filter(all, isOdd); }) == "[1,3]");
    CHECK(after(R"({"a":1,"b":2})", [&](Value& all) { table::filter(all, isOdd); }) == R"({"a":1})");
    CHECK(after(R"({"a":1,"b":2})", [&](Value& all) { table::map(all, twice); }) == R"({"a":2,"b":4})");
    CHECK(table::unique(list("[3,1,3,1]")).json() == "[3,1]");
    CHECK(table::unique(list(R"({"a":1,"b":1,"c":2})")).json() == R"({"a":1,"c":2})");
}

TEST_CASE("tables are written for people") {
    CHECK(table::table_print(7) == "7\n");
    CHECK(
        table::table_print(list(R"({"id":7,"heroes":["a",{"star":5}]})")) ==
        "id = \"7\"\nheroes = \n{\n  \"a\"\n  1 = \n{\n    star = \"5\"\n  }\n}\n");
    CHECK(table::tableToString(list("[65,0,66]")) == "A'\\0'B");
}
