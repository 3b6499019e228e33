#include <doctest/doctest.h>

#include "engine/Stage.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/Markup.h"
#include "kit/text/QVRichText.h"
#include "kit/text/RichTexts.h"

using namespace qv;

namespace {

using Kind = RichText::Piece::Kind;

// Each piece on its own: what it is, what is not usual about it, and its text.
std::string told(const std::vector<RichText::Piece>& pieces) {
    const RichText::Style usual;
    std::string all;
    for (const RichText::Piece& piece : pieces) {
        if (!all.empty()) all += ' ';
        if (piece.kind == Kind::LineEnd) {
            all += "|";
            continue;
        }
        const RichText::Style& s = piece.style;
        char colour[16];
        std::snprintf(colour, sizeof colour, "#%02X%02X%02X,", s.colour.r, s.colour.g, s.colour.b);
        if (piece.kind == Kind::Picture)
            all += "picture" + numberText(piece.size.w) + "x" + numberText(piece.size.h) + ",";
        if (piece.kind == Kind::Face) all += "face,";
        if (s.colour != usual.colour) all += colour;
        if (s.size != usual.size) all += "size" + numberText(s.size) + ",";
        if (s.outline != usual.outline) all += "outline" + numberText(s.outline) + ",";
        if (s.link) all += "link<" + *s.link + ">,";
        all += "'" + piece.text + "'";
    }
    return all;
}

float right(const Node& node) { return node.box().x + node.box().w; }

}  // namespace

TEST_CASE("mark-up becomes pieces") {
    const std::pair<const char*, const char*> cases[] = {
        {"城池", "'城池'"},
        {"a[color=#102030]b[/color]c", "'a' #102030,'b' 'c'"},
        {"[color=FF8000]b[/color]c", "#FF8000,'b' 'c'"},
        {"[color=#123]b", "#112233,'b'"},
        {"[color]b[/color]c", "#000000,'b' 'c'"},
        {"[outline=2][color=#FFFFFF]b[/color][/outline]c", "#FFFFFF,outline2,'b' 'c'"},
        {"[size=30]b[/size]c[size=x]d", "size30,'b' 'c' 'd'"},
        {"[24] [colour] [x=1]", "'[24] [colour] [x=1]'"},
        {"[done]x[/do]y", "link<e>,'x' 'y'"},
        {"[do={\"action\":91}]x[/do]y", "link<{\"action\":91}>,'x' 'y'"},
        {"a\n\nb", "'a' | | 'b'"},
        {"[img=30*20] home/a.png [/img]b", "picture30x20,'home/a.png' 'b'"},
        {"[img=30*30]a.png", "'a.png'"},  // no tag after the name
        {"[img=30*30]a.png[/img]", "picture30x30,'a.png'"},
        {"[face]{\"id\":[1]}[/face]b", "face,'{\"id\":[1]}' 'b'"},
        {"[color=#102030]b[/color", "#102030,'b'"},  // what an open tag begins is lost
        {"a[color=#102030]", "'a'"},
        {"坏\xE4\xB8字",
         "'坏?"
         "?字'"},
    };
    for (const auto& [text, pieces] : cases) {
        CAPTURE(text);
        CHECK(told(RichText::Reader().read(text)) == pieces);
    }
}

TEST_CASE("what a player types is shown as typed") {
    const std::string typed = "[do={\"action\":1}]x[/do] [img=999*999]a[/img] [24]";
    CHECK(told(RichText::Reader().read(RichText::plain(typed) + "[color=#102030]!")) == "'" + typed + "' #102030,'!'");
    const std::string lord = R"({"ico":101,"name":"[/face]x"})";
    const auto pieces = RichText::Reader().read("[face]" + RichText::plain(lord) + "[/face]");
    REQUIRE(pieces.size() == 1);
    CHECK(pieces[0].kind == RichText::Piece::Kind::Face);
    CHECK(pieces[0].text == lord);
    // the bracket's stand-in cannot be typed to smuggle one in
    CHECK(told(RichText::Reader().read(RichText::plain(RichText::plain("[do=x]y")))) == "'do=x]y'");
}

TEST_CASE("font and outline carry over to the next text, colour and size do not") {
    RichText::Reader reader;
    reader.read("[outline=2][color=#102030][size=30][do=x]a");
    CHECK(told(reader.read("b")) == "outline2,'b'");
}

TEST_CASE("a rich text breaks its rows at its width and knows its height") {
    const float line = Font::lineHeight(20);
    QVRichText text({.fontSize = 20});
    text.setSize({100, 0});
    text.setString("一二三[color=#102030]四五六七八[/color]九");
    const auto& pieces = text.children()[0]->children();
    std::string rows;
    for (const auto& piece : pieces) {
        if (!rows.empty()) rows += piece->position().x == 0 ? "|" : ",";
        rows += piece->content();
        CHECK(right(*piece) <= 100);
    }
    CHECK(rows == "一二三,四五|六七八,九");
    CHECK(text.size() == Size{100, 2 * line});

    text.setString("短\n\n短");  // as wide as ever; an empty row takes no room
    CHECK(text.size() == Size{100, 2 * line});

    text.setMaxRows(1);
    text.setString("一二三四五六七八九");
    CHECK(text.size().h == line);
    text.setString({});
    CHECK(text.content() == "一二三四五六七八九");
}

TEST_CASE("a number at the end of a row goes to the next one whole") {
    Stage stage({1136, 640});
    auto* text = stage.root().add<QVRichText>(RichTextOptions{.fontSize = 20});
    text->setSize({110, 0});
    text->setString("一二三四五[color=#102030]214[/color]");
    const auto& pieces = text->children().front()->children();
    REQUIRE(pieces.size() == 2);
    CHECK(pieces[1]->content() == "214");
    CHECK(pieces[1]->position().x == 0);
}

TEST_CASE("a link tells what it carries when it is pressed") {
    Stage stage({1136, 640});
    std::string pressed;
    auto* text = stage.root().add<QVRichText>(
        RichTextOptions{.fontSize = 20, .outline = 2}, [&](qvButton& piece, const std::string& link) {
            pressed = link;
            CHECK(piece.getData().text() == link);
        });
    text->setString("去[do={\"action\":91}]城池[/do]");
    text->setPosition({100, 100});
    const auto tap = [&](Vec2 at) {
        stage.touchBegan(1, at);
        stage.touchEnded(1, at);
    };
    tap({110, 110});
    CHECK(pressed == "");
    tap({140, 110});
    CHECK(pressed == "{\"action\":91}");
}

TEST_CASE("labels of the game stand closer when large, and count up in steps") {
    using namespace qvdisplay;
    CHECK(newLabel2("字", 18)->style().kerning == 0);
    CHECK(newLabel2("字", 20)->style().kerning == -1);
    CHECK(newLabel2("字", 30)->style().kerning == -2);
    CHECK(newLabel2("字", {.kern = 1})->style().kerning == 1);
    CHECK(newLabel2("字", {.name = std::string(gameSys::fontName_FZHuPo), .kern = 1})->style().kerning == 0);
    CHECK(newLabel(12)->text() == "12");
    CHECK(newLabel({})->text() == "");

    Stage stage({1136, 640});
    auto* label = stage.root().add(newLabel2(""));
    labelJumpAction(*label, 0, 160);
    std::string shown;
    for (int frame = 0; frame < 17; ++frame) {
        stage.advance(0.05);
        shown += label->text() + " ";
    }
    CHECK(shown == "10 20 30 40 50 60 70 80 90 100 110 120 130 140 150 160 160 ");
    labelJumpAction(*label, 0, 7, 0);
    CHECK(label->text() == "7");
}

TEST_CASE("a text that is given a height fits into it, however long it is") {
    std::string words;
    for (int i = 0; i < 40; ++i) words += "粮草";
    CHECK(qvdisplay::newRichText({300, 0}, words)->size().h > 90);
    const auto fitting = qvdisplay::newRichText({300, 90}, words);
    CHECK(fitting->size().h <= 90);
    CHECK(fitting->size().w <= 300);
}
