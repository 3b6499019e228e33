#include <doctest/doctest.h>

#include "base/Value.h"

using qv::Value;

TEST_CASE("copies mean the same record, copy() does not") {
    Value record = Value::record({{"gold", 5}});
    Value handle = record, apart = record.copy();
    handle.set("gold", 6);
    CHECK(record["gold"].is(6));
    CHECK(apart["gold"].is(5));
    CHECK(handle.same(record));
}

TEST_CASE("reading what is absent or of another kind never fails") {
    const Value reply = *Value::parse(R"({"a":null,"b":"7","c":[],"d":false,"e":[1,null,3]})");
    CHECK_FALSE(reply["a"].present());
    CHECK(reply["a"]["x"].at(3).num(9) == 9);
    CHECK(reply["b"].num() == 7);
    CHECK_FALSE(reply["b"].is(7));
    CHECK(reply["b"].sameText(Value(7)));
    CHECK(reply["c"].isRecord());
    CHECK(reply["d"].isFalse());
    CHECK(reply["e"].size() == 3);
    CHECK_FALSE(reply["e"].at(1).present());
}

TEST_CASE("JSON comes back as it was: order, whole numbers, texts") {
    const char* json = R"({"z":9007199254740993,"a":[1,2.5,"城\n"],"empty":{},"yes":true})";
    CHECK(Value::parse(json)->json() == json);
    std::string error;
    CHECK_FALSE(Value::parse("{\"a\":}", &error));
    CHECK_FALSE(error.empty());
    CHECK_FALSE(Value::parse(std::string(100000, '['), &error));
}

TEST_CASE("an empty list is an empty record to everybody who holds it") {
    const Value reply = *Value::parse(R"({"a":[],"b":{},"n":18446744073709551615,"twice":1,"twice":2})");
    Value a = reply["a"], b = reply["b"];
    a.set("gold", 5);
    b.push(7);
    CHECK(reply["a"]["gold"].is(5));
    CHECK(reply["b"].at(0).is(7));
    CHECK(reply["n"].num() > 1.8e19);
    CHECK(reply["twice"].is(2));
    CHECK(reply.size() == 4);
}

TEST_CASE("a record may be merged into one that holds it") {
    Value data = *Value::parse(R"({"old":{"old":{"x":1},"y":2}})");
    data.merge(data["old"]);
    CHECK(data.json() == R"({"old":{"x":1},"y":2})");
    data.merge(data);
    CHECK(data.size() == 2);
}

TEST_CASE("large records find their keys after changes") {
    Value record;
    for (int i = 0; i < 100; ++i) record.set("k" + std::to_string(i), i);
    CHECK(record["k70"].is(70));
    record.erase("k3");
    record.set("new", 1);
    CHECK(record["k70"].is(70));
    CHECK(record["new"].is(1));
    CHECK_FALSE(record["k3"].present());
    CHECK(record.size() == 100);
}
