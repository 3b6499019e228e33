#include "app/message/tips/RuleTips.h"

#include <algorithm>

#include "app/message/tips/TipParts.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/RichTexts.h"

namespace qv::tips {

using gameSys::darkColor, gameSys::yellowColor;

namespace {

constexpr float kIcon = 60, kStep = 65;
constexpr float kValue = 200;  // second column of the arena's rules

// Icons in rows, from `left` on.
std::unique_ptr<Node> createIcons(const Value& awards, float width, float left, std::size_t columns) {
    const std::size_t rows = std::max<std::size_t>(1, (awards.size() + columns - 1) / columns);
    auto icons = block({width, kStep * static_cast<float>(rows)});
    for (std::size_t i = 0; i < awards.size(); ++i) {
        auto face = std::make_unique<FaceButton>(awards.at(i), FaceOptions{.noTips = true});
        if (face->size().w > 0) face->setScale(kIcon / face->size().w);
        placeFromTop(
            *icons, std::move(face), left + kStep * static_cast<float>(i % columns),
            kStep * static_cast<float>(i / columns));
    }
    return icons;
}

std::unique_ptr<Node> heading(const Value& title, float width) {
    auto row = block({width, 39});
    place(*row, text(title, darkColor), {10, 10}, kByBottomLeft);
    return row;
}

}  // namespace

std::unique_ptr<Node> createUnionBossAward(const Value& data) {
    constexpr float kWidth = 275, kLeast = 370;
    Column column(kWidth);
    for (const Value& group : data["award"].rows()) {
        column.add(heading(group["title"], kWidth));
        column.add(createIcons(group["content"], kWidth, 10, 4));
        column.skip(kIcon - kStep);
    }
    const Value ranks = data["award_rank"];
    column.add(heading(ranks["title"], kWidth));
    for (const Value& rank : ranks["content"].rows()) {
        auto row = createIcons(rank["content"], kWidth, 75, 3);
        auto title = text(rank["title"], darkColor);
        title->setBox({kIcon, 0});  // a long one takes two lines
        place(*row, std::move(title), {15, row->size().h - kIcon / 2}, kByLeft);
        column.add(std::move(row));
    }
    column.skip(std::max(5.f, kLeast - column.height()));
    return framed(column);
}

std::unique_ptr<Node> createArenaTips(const Value& sections) {
    constexpr float kWidth = 380, kLeft = 20, kLine = 26;
    Column column(kWidth);
    const auto row = [&](const Value& title, const Value& value, Colour colour = gameSys::WhiteColor,
                         float x = kValue) {
        auto made = block({kWidth, kLine});
        place(*made, text(title, colour), {kLeft, kLine / 2}, kByLeft);
        place(*made, text(value, colour), {x, kLine / 2}, kByLeft);
        return column.add(std::move(made));
    };
    const auto section = [&](const Value& told, float above) {
        column.skip(above);
        row(told["title"], {}, yellowColor);
        auto text = qvdisplay::newRichText({330, 0}, told["content"].text(), {.size = gameSys::fontSize18});
        auto lines = block({kWidth, text->size().h});
        place(*lines, std::move(text), {kLeft, 0}, kByBottomLeft);
        column.add(std::move(lines));
    };
    section(sections.at(0), 15);
    for (const Value& entry : sections.at(0)["list"].rows())
        row(entry["title"], entry["content"], gameSys::WhiteColor, 185);
    section(sections.at(1), 10);

    const Value prizes = sections.at(2);
    column.skip(10);
    row(prizes["title"], prizes["content"], yellowColor);
    for (const Value& entry : prizes["list"].rows()) {
        const Value prize = entry, money = prize["money"];
        Node* made = row(prize["title"], money["num"], gameSys::WhiteColor, 240);
        auto coin = std::make_unique<Sprite>("home/ico_money_" + money["type"].text() + ".png");
        coin->setScale(0.5f);
        place(*made, std::move(coin), {kValue, kLine / 2}, kByLeft);
    }
    column.skip(10);
    auto box = column.finish();
    addFrame(*box);
    return box;
}

}  // namespace qv::tips
