// Characters, forms and the small text operations.
#include <doctest/doctest.h>

#include "base/Form.h"
#include "base/Random.h"
#include "base/TextTools.h"
#include "base/Utf8.h"

using namespace qv;

TEST_CASE("texts are cut between characters") {
    CHECK(utf8Charlen("中文a") == 3);
    CHECK(getSubUtf8Str("中文abc", 3) == "中文a");
    CHECK(getSubUtf8Str("中文", 9) == "中文");
    CHECK(getSubUtf8Str("中文", 0).empty());
    CHECK(utf8Sub("一二三四", 2, 3) == "二三");
    CHECK(utf8Sub("一二三四", 2, 9).empty());
    CHECK(utf8Sub("一二三四", 9, 2) == "一二");
    CHECK(utf8Sub("一二三四", -1, 0) == "一");
}

TEST_CASE("broken bytes become question marks, everything else stays") {
    const std::pair<const char*, const char*> cases[] = {
        {"plain?", "plain?"},
        {"城\xF0\x9F\x98\x80é", "城\xF0\x9F\x98\x80é"},
        {"\xE5\x9F", "??"},
        {"城\xE5\x9F城", "城??城"},
        {"\xFF"
         "a\x80",
         "?a?"},
        {"\xC0\xAF", "??"},  // "/" in a forbidden long form
        {"\xED\xA0\x80", "???"},
        {"\xF4\x90\x80\x80", "????"},  // half a pair; beyond the last character
    };
    for (const auto& [text, repaired] : cases) {
        CHECK(repairUtf8(text) == repaired);
        CHECK(utf8Charlen(text) == utf8Charlen(repaired));
    }
}

TEST_CASE("forms carry any text and leave ordinary text as it is") {
    const Value fields =
        Value::record({{"name", "征战 a=b#"}, {"id", 7}, {"rate", 2.5}, {"list", Value::list({1})}, {"no", false}});
    CHECK(formBody(fields) == "name=征战 a=b#&id=7&rate=2.5&no=");

    const std::string hostile("x&uid=5%41+\r\n\0", 14);
    const Value back = readForm(formBody(Value::record({{"a=&b", hostile}, {"uid", "1"}})));
    CHECK(back["a=&b"].text() == hostile);
    CHECK(back["uid"].text() == "1");
    CHECK(back.size() == 2);
    CHECK(readForm("a&&=x&b=%4&c=%zz%")["c"].text() == "%zz%");
    CHECK(readForm("a&b=%4")["b"].text() == "%4");
}

TEST_CASE("texts are split at every separator") {
    CHECK(split("a,,b", ",") == std::vector<std::string>{"a", "", "b"});
    CHECK(split("", ",") == std::vector<std::string>{""});
    CHECK(split("abc", "").empty());
    CHECK(trim(" \t a b\r\n") == "a b");
    CHECK(trim(" \n").empty());
    CHECK(ltrim(" a ") == "a ");
    CHECK(rtrim(" a ") == " a");
    CHECK(replaceAll("%d个%d", "%d", "[%d]") == "[%d]个[%d]");
    CHECK(ucfirst("ab") == "Ab");
    CHECK(getTotalNumberOfString("abc") == 294);
}

TEST_CASE("texts are written for web pages and read again") {
    const std::string text = "<a href='x'>\"1&amp;2\"</a>";
    CHECK(htmlspecialchars(text) == "&lt;a href=&#039;x&#039;&gt;&quot;1&amp;amp;2&quot;&lt;/a&gt;");
    CHECK(restorehtmlspecialchars(htmlspecialchars(text)) == text);
    CHECK(text2html("a <\t\n") == "a&nbsp;&lt;&nbsp;&nbsp;&nbsp;&nbsp;<br />");
    CHECK(urlencode("a-b_c 中\n") == "a-b%5Fc+%E4%B8%AD%0D%0A");
    CHECK(urldecode(urlencode("a+b_c 中\n%")) == "a+b_c 中\n%");
}

TEST_CASE("random numbers follow from the seed and are even") {
    Random random(2024);
    std::vector<int> numbers, counts(3);
    for (int i = 0; i < 6; ++i) numbers.push_back(random.randNumber(100));
    CHECK(numbers == std::vector{62, 9, 29, 11, 83, 55});
    Random again(2024);
    CHECK(again.randNumber(0) == 0);
    CHECK(again.randNumber(-5) == 0);
    CHECK(again.randNumber(100) == numbers[0]);
    for (int i = 0; i < 30000; ++i) ++counts[static_cast<std::size_t>(random.randNumber(3))];
    for (const int count : counts) CHECK(std::abs(count - 10000) < 400);
}
