// Headings, texts and letters.
#include <algorithm>

#include "app/parts/letter/EmailBlocks.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kBelowTitle = 20;

void addWords(Column& column, const Value& words, float width, AlignX align) {
    column.add(qvdisplay::newRichText({width, 0}, words.text(), {.size = fontSize18}), align);
}

void addRule(Column& column) {
    auto rule = std::make_unique<Sprite>("home/line0-6.png");
    rule->setScale(column.width() / std::max(1.0f, rule->size().w), 1);
    column.add(std::move(rule), AlignX::Middle);
}

// A line of a letter's head: what it is, and a field with the text.
void addField(Column& column, const std::string& title, const Value& text) {
    constexpr Size kField{350, 35};
    constexpr float kPadding = 10;
    auto line = std::make_unique<Node>();
    auto label = qvdisplay::newLabel2(text, fontSize18);
    label->setBox({kField.w - 2 * kPadding, 0});
    const float height = std::max(kField.h, label->size().h + kPadding);
    line->setSize({column.width(), height});
    place(*line, qvdisplay::newLabel2(title, fontSize18, darkColor), {0, height / 2}, kByLeft);
    Node* field =
        place(*line, qvdisplay::createScale9Back2({kField.w, height}), {column.width(), height / 2}, kByRight);
    place(*field, std::move(label), {kPadding, height / 2}, kByLeft);
    column.add(std::move(line));
}

}  // namespace

void createTitleView(const EmailBlock& block) {
    constexpr float kInset = 50, kGap = 12;
    auto row = std::make_unique<Node>();
    auto title = qvdisplay::newLabel2(block.data["title"], fontSize20, darkColor);
    const float width = block.column.width(), half = title->size().w / 2 + kGap;
    row->setSize({width, title->size().h});
    const float middle = row->size().h / 2;
    place(*row, std::move(title), {width / 2, middle});
    for (const float side : {-1.f, 1.f}) {
        auto* ornament =
            place<Sprite>(*row, {width / 2 + side * half, middle}, {side < 0 ? 1.f : 0.f, 0.5f}, "home/di_line.png");
        const float room = width / 2 - kInset - half;
        ornament->setVisible(room > 0);
        if (room < ornament->size().w) ornament->setScale(std::max(0.01f, room / std::max(1.f, ornament->size().w)), 1);
        ornament->setFlip(side < 0, false);
    }
    block.column.add(std::move(row));
}

void createTitle2(const EmailBlock& block) {
    const Size size{block.column.width(), 44};
    auto plate = qvdisplay::create9Png("home/pa_btframe_1.png", {60, 10}, size);
    place(*plate, qvdisplay::newLabel2(block.data["title"], fontSize20, darkColor), {size.w / 2, size.h / 2});
    block.column.add(std::move(plate));
}

void createTitleAndContentView(const EmailBlock& block) {
    createTitleView(block);
    block.column.skip(kBelowTitle);
    addWords(block.column, block.data["content"], block.column.width() - 40, AlignX::Middle);
}

void createTextView(const EmailBlock& block) {
    addWords(block.column, block.data["content"], block.column.width() - 20, AlignX::Left);
}

void createWorldContentView(const EmailBlock& block) {
    createTitleView(block);
    block.column.skip(40);
    addWords(block.column, block.data["content"], block.column.width(), AlignX::Middle);
    block.column.skip(40);
}

// An invitation: the guild's flag, and beside it who asks.
void createUnionJoinView(const EmailBlock& block) {
    constexpr float kTexts = 150, kContent = 180;
    const float width = block.column.width();
    addRule(block.column);
    Column texts(width - kTexts);
    texts.add(qvdisplay::newLabel2(block.data["title"], fontSize20, darkColor), AlignX::Left, 20);
    const Value content = block.data["content"], rows = content["info"];
    for (const Value& row : rows.rows()) {
        auto line = std::make_unique<Node>();
        auto title = qvdisplay::newLabel2(row["title"], fontSize18, darkColor);
        auto words = qvdisplay::newRichText({kContent, 0}, row["content"].text(), {.size = fontSize18});
        const float height = std::max(title->size().h, words->size().h), x = title->size().w + 40;
        line->setSize({width - kTexts, height});
        place(*line, std::move(title), {0, height}, kByTopLeft);
        place(*line, std::move(words), {x, height}, kByTopLeft);
        texts.add(std::move(line), AlignX::Left, 5);
    }
    texts.skip(20);
    auto face = std::make_unique<FaceButton>(content["guild_face"], FaceOptions{.noTips = true});
    auto side = texts.finish(face->size().h + 30);
    auto row = std::make_unique<Node>();
    row->setSize({width, side->size().h});
    place(*row, std::move(face), {kTexts / 2, row->size().h / 2});
    place(*row, std::move(side), {kTexts, 0}, kByBottomLeft);
    block.column.add(std::move(row));
    addRule(block.column);
}

// What one player wrote to another, word for word.
void createSendEmailView(const EmailBlock& block) {
    constexpr float kLeastHeight = 265, kPadding = 10, kFoot = 55;
    const float width = block.column.width();
    const Value content = block.data["content"];
    const Value other = content["send_user"].present() ? content["send_user"] : content["receive_user"];
    block.column.skip(10);
    addField(block.column, content["receiver"].text(), other);
    block.column.skip(15);
    addField(block.column, I18N("主题"), content["theme"]);
    block.column.skip(20);
    auto letter = qvdisplay::newLabel2(content["content"], fontSize18);
    letter->setBox({width - 2 * kPadding, 0});
    const float height = std::max(kLeastHeight, letter->size().h + 2 * kPadding);
    auto box = qvdisplay::createScale9Back2({width, height});
    place(*box, std::move(letter), {kPadding, height - kPadding}, kByTopLeft);
    block.column.add(std::move(box));
    block.column.skip(kFoot);
}

}  // namespace qv
