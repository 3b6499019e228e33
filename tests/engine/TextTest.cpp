#include <doctest/doctest.h>

#include "engine/Label.h"

using namespace qv;

namespace {

// The text of each line, as it would be read on the screen.
std::string lines(std::string_view text, TextStyle style) {
    std::string read;
    float y = 0;
    const TextLayout layout = layOutText(text, style);
    for (std::size_t i = 0; i < layout.characters.size(); ++i) {
        const auto& now = layout.characters[i];
        if (i > 0 && now.pen.y != y) read += '|';
        y = now.pen.y;
        const std::size_t end = i + 1 < layout.characters.size() ? layout.characters[i + 1].at : text.size();
        for (const char byte : text.substr(now.at, end - now.at))
            if (byte != '\n') read += byte;
    }
    return read;
}

}  // namespace

TEST_CASE("a label has its size at once, outline included") {
    const Size plain = Label("战报", 20).size();
    CHECK(plain.w == 40);
    CHECK(plain.h == Font::lineHeight(20));
    CHECK(Label("战报", TextStyle{.size = 20, .outline = 2}).size() == Size{44, plain.h + 4});
    CHECK(Label("战报", TextStyle{.size = 20, .kerning = -1}).size() == Size{39, plain.h});
    CHECK(Label("", 20).size() == Size{});

    Label label("一", 20);
    label.setText("一二三\n四");
    CHECK(label.size() == Size{60, 2 * plain.h});
    label.setText("坏\xFF");
    CHECK(label.text() == "坏?");
}

TEST_CASE("lines break where a reader expects it") {
    struct Case {
        const char* text;
        float room;  // in Chinese characters
        bool breakWords;
        const char* lines;
    };
    const Case cases[] = {
        {"城墙的防御值", 3, true, "城墙的|防御值"},
        {"城墙，的防御", 2, true, "城|墙，|的防|御"},   // no comma at the front
        {"他说「好」了", 3, true, "他说|「好」|了"},    // no bracket at the end
        {"升到level 9了", 3, true, "升到|level 9|了"},  // words stay whole
        {"100200300400", 3, true, "10020|03004|00"},    // but for those longer than a line
        {"城墙的 防御值", 3, false, "城墙的 |防御值"},
        {"城墙的防御值", 3, false, "城墙的防御值"},
        {"城墙\n\n防", 3, true, "城墙|防"},
        {"城墙的防御值", 0.5f, true, "城|墙|的|防|御|值"},
    };
    for (const Case& c : cases) {
        CAPTURE(c.text);
        CHECK(lines(c.text, {.size = 20, .box = {c.room * 20, 0}, .breakWords = c.breakWords}) == c.lines);
    }
    CHECK(textSize("城墙\n\n防", {.size = 20}).h == 3 * Font::lineHeight(20));
}

TEST_CASE("a text keeps to its place in a box") {
    const TextStyle style{.size = 20, .outline = 2, .box = {100, 60}, .x = AlignX::Right, .y = AlignY::Bottom};
    const TextLayout layout = layOutText("战报", style);
    CHECK(layout.size == Size{100, 60});
    CHECK(layout.characters[0].pen.x == 100 - 2 - 40);
    CHECK(layout.characters[0].pen.y == 2 + Font::lineHeight(20) - Font::baseline(20));
}

TEST_CASE("a letter that is wider than its row still takes one") {
    for (const char* letter : {"U", "Ǘ", "城"})  // fonts may put the second together from several glyphs
        CHECK(fitText(letter, {.size = 200}, 50).bytes == std::string_view(letter).size());
    CHECK(fitText("ǗǗ", {.size = 200}, 50).bytes == 2);
}

TEST_CASE("tabs are blanks, other control characters take no room") {
    CHECK(textSize("城\r\n墙\x01", {.size = 20}) == textSize("城\n墙", {.size = 20}));
    CHECK(textSize("城\t墙", {.size = 20}) == textSize("城 墙", {.size = 20}));
}

TEST_CASE("what no font can draw is left out") {
    CHECK(textSize("城\U0010FFFE墙", {.size = 20}) == textSize("城墙", {.size = 20}));
}

TEST_CASE("a row of a very long text is found as in a short one") {
    std::string text;
    for (int i = 0; i < 3000; ++i) text += "城";
    CHECK(fitText(text, {.size = 20}, 100).bytes == fitText(text.substr(0, 60), {.size = 20}, 100).bytes);
    CHECK(fitText(text, {.size = 20}, 1e6f).bytes == text.size());
}
