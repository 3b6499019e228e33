#include "kit/face/WarInfo.h"

#include <algorithm>

#include "constant/I18N.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr float kBetween = 5;

std::unique_ptr<Node> heading(const Value& text, bool left, float width) {
    constexpr float kHeight = 25;
    auto band = qvdisplay::scale9BgCustom(
        left ? "home/bg_basic_2.png" : "home/bg_basic_3.png", {0, 0, 51, 25}, {0, 0, 51, 25}, {width, kHeight});
    place(*band, qvdisplay::newLabel2(text, gameSys::fontSize18, gameSys::yellowColor), {10, kHeight / 2 - 2}, kByLeft);
    return band;
}

std::unique_ptr<Node> heroLine(const Value& hero, float width) {
    auto line = std::make_unique<Node>();
    auto* face = line->add<FaceButton>(hero, FaceOptions{.noTips = true});
    face->setScale(0.5f);
    const Size size{face->size().w / 2, face->size().h / 2};
    line->setSize({width, size.h + kBetween + 20});
    const float top = line->size().h - kBetween, bottom = top - size.h;
    face->setPosition({10, bottom});

    const auto put = [&](std::unique_ptr<Label> label, Vec2 anchor, Vec2 place) {
        label->setAnchor(anchor);
        label->setPosition(place);
        line->add(std::move(label));
    };
    const float x = 10 + size.w + 5;
    const int quality = hero["sort"].integer();
    put(qvdisplay::createNicknameLabel(quality, hero["name"], gameSys::fontSize18), {0, 1}, {x, top});
    put(qvdisplay::newLabel2(hero["info"]["title"], gameSys::fontSize18, gameSys::darkColor), {0, 0}, {x, bottom - 2});
    put(qvdisplay::newLabel2(hero["info"]["content"], gameSys::fontSize18), {1, 0}, {width - 15, bottom - 2});
    Node* divider = line->add<Sprite>("home/line0-6.png");
    divider->setScale(0.5f, 1);
    divider->setPosition({width / 2, 10});
    return line;
}

std::unique_ptr<Node> entryNode(const Value& entry, bool left, float width) {
    Column column(width);
    const Value title = entry["title"];
    column.add(heading(title.present() ? title : Value(left ? I18N("主将") : I18N("副将")), left, width));
    column.add(heroLine(entry["hero"], width));
    const Value army = entry["army"];
    for (const Value& entry : army.rows()) {
        constexpr float kRow = 25;
        auto row = std::make_unique<Node>();
        row->setSize({width, kRow});
        const auto put = [&](const Value& text, Colour colour, Vec2 anchor, float x) {
            auto* made =
                row->add(qvdisplay::newRichText({width, 0}, text, {.size = gameSys::fontSize18, .color = colour}));
            made->setAnchor(anchor);
            made->setPosition({x, kRow});
        };
        put(entry["title"], gameSys::darkColor, {0, 1}, 10);
        put(entry["content"], gameSys::WhiteColor, {1, 1}, width - 15);
        column.add(std::move(row));
    }
    column.skip(10);
    return column.finish();
}

}  // namespace

std::unique_ptr<Node> createWarInfo(const Value& entries, float width) {
    const float half = width / 2 - 2;
    Column column(width);
    for (std::size_t i = 0; i < entries.size(); i += 2) {
        std::vector<std::unique_ptr<Node>> pair;
        for (std::size_t k = i; k < std::min(i + 2, entries.size()); ++k)
            pair.push_back(entryNode(entries.at(k), k == i, half));
        float height = 0;
        for (const auto& entry : pair) height = std::max(height, entry->size().h);
        auto row = std::make_unique<Node>();
        row->setSize({width, height});
        for (std::size_t k = 0; k < pair.size(); ++k) {
            const float side = static_cast<float>(k);
            Node* back = row->add(
                qvdisplay::scale9BgCustom("home/bg_basic_1.png", {0, 0, 100, 98}, {40, 40, 20, 18}, {half, height}));
            for (Node* part : {back, row->add(std::move(pair[k]))}) {
                part->setAnchor({side, 1});
                part->setPosition({width * side, height});
            }
        }
        column.add(std::move(row));
        if (pair.size() == 2) column.skip(kBetween);
    }
    return column.finish();
}

std::unique_ptr<Node> createWorldMoneyBar(const Value& items, float width) {
    constexpr float kSide = 40, kBoxed = 7;
    constexpr std::size_t kColumns = 3;
    const std::size_t rows = std::max<std::size_t>(1, (items.size() + kColumns - 1) / kColumns);
    auto bar = std::make_unique<Node>();
    bar->setSize({width, static_cast<float>(rows) * (kSide + kBetween) - kBetween});
    for (std::size_t i = 0; i < items.size(); ++i) {
        const Value item = items.at(i);
        auto cell = std::make_unique<Node>();
        auto* face = cell->add<FaceButton>(item, FaceOptions{.noBox = item["type"].num() != kBoxed});
        face->setNumVisibleMethod(false);
        face->setScale(kSide / face->size().w);
        face->setAnchor(kByLeft);
        face->setPosition({0, kSide / 2});
        Label* num = place(*cell, qvdisplay::newLabel2(item["num"], gameSys::fontSize18), {kSide, kSide / 2}, kByLeft);
        cell->setSize({kSide + num->size().w, kSide});

        const float column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
        const float first = items.size() == 1 ? width / 2 - cell->size().w / 2 : items.size() == 2 ? width / 6 : 0;
        cell->setAnchor({0, 1});
        cell->setPosition({first + column * width / 3, bar->size().h - row * (kSide + kBetween)});
        bar->add(std::move(cell));
    }
    return bar;
}

}  // namespace qv
