// Scouts' and battle reports.
#include <algorithm>

#include "app/parts/PlayerInfo.h"
#include "app/parts/letter/EmailBlocks.h"
#include "app/world/PlaceParts.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/face/UnitFigure.h"
#include "kit/face/WarInfo.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kBelowTitle = 20, kFace = 45;

// A title from the left, and what it says up to the right.
void addPair(
    Node& panel, std::unique_ptr<Node> title, std::unique_ptr<Node> content, float left, float right, float y) {
    constexpr float kGap = 8, kMost = 0.6f;  // of the room, for the title
    Node* placed = place(panel, std::move(title), {left, y}, kByLeft);
    fit(*placed, (right - left) * kMost);
    fit(*place(panel, std::move(content), {right, y}, kByRight), right - left - placed->box().w - kGap);
}

void addRow(Node& panel, const Value& row, float left, float right, float y) {
    const auto label = [&](const char* text, const char* colour) {
        return qvdisplay::newLabel2(row[text], fontSize18, qvdisplay::hexToRGB(row[colour], whiteColor));
    };
    addPair(panel, label("title", "title_color"), label("content", "content_color"), left, right, y);
}

// A player's portrait leads to his city.
std::unique_ptr<FaceButton> faceOf(const Value& who, float width) {
    FaceOptions options{.noTips = true};
    if (who["type"].is(faceKind::kMaster))
        options.callback = [](FaceButton& face, const Value& player) { showPlayerInfo(face, player["uid"]); };
    else
        options.isbox = true;
    auto face = std::make_unique<FaceButton>(who, std::move(options));
    face->setScale(width / face->size().w);
    return face;
}

constexpr float kPin = 44;  // room for the sign of what was done there

void addPin(Node& panel, const char* picture) {
    place<Sprite>(panel, {panel.size().w - kPin / 2, panel.size().h - kPin / 2}, kByMiddle, picture)->setScale(0.7f);
}

}  // namespace

// What was found at a place of the map, with its picture behind the rows.
void createWorldInfoView(const EmailBlock& block) {
    constexpr float kRow = 25, kContent = 140, kContentWidth = 250;
    constexpr Size kPicture{150, 100};
    const Value base = block.data["base"], rows = block.data["content"];
    createTitleView(block);
    block.column.skip(kBelowTitle);
    const float width = block.column.width();
    auto panel = std::make_unique<Node>();
    const bool shown = base["type"].present();
    const float height = std::max(kRow * static_cast<float>(rows.size()), shown ? kPicture.h : 0);
    panel->setSize({width, height});
    if (shown) place(*panel, placePicture(base, kPicture), {width - kPin / 2, 0}, kByBottomRight);
    float y = height - kRow / 2;
    for (const Value& row : rows.rows()) {
        place(*panel, qvdisplay::newLabel2(row["title"], fontSize18, darkColor), {0, y}, kByLeft);
        place(
            *panel, qvdisplay::newRichText({kContentWidth, 0}, row["content"].text(), {.size = fontSize18}),
            {kContent, y}, kByLeft);
        y -= kRow;
    }
    if (const int done = base["do_type"].integer(); done == 1 || done == 2)
        addPin(*panel, done == 1 ? "world/ico_tag_2.png" : "world/ico_tag.png");
    block.column.add(std::move(panel));
}

// Whom the player has to do with.
void createWarInfoView(const EmailBlock& block) {
    createTitleView(block);
    block.column.skip(kBelowTitle);
    block.column.add(createWarInfo(block.data["content"], block.column.width()));
}

// How a boss stands: what was done to him, and how much of him is left.
void createBossBlood(const EmailBlock& block) {
    constexpr float kContentEnd = 280, kFigure = 150;
    createTitleView(block);
    block.column.skip(kBelowTitle);
    Column left(block.column.width());
    const Value rows = block.data["content"];
    for (const Value& row : rows.rows()) {
        auto line = std::make_unique<Node>();
        auto title = qvdisplay::newLabel2(row["title"], fontSize18, darkColor);
        const float height = title->size().h;
        line->setSize({kContentEnd, height});
        auto content = qvdisplay::newRichText({}, row["content"].text(), {.size = fontSize18});
        addPair(*line, std::move(title), std::move(content), 0, kContentEnd, height / 2);
        left.add(std::move(line));
    }
    const double blood = std::clamp(block.data["blood"]["content"].num(), 0.0, 100.0);
    auto bar = std::make_unique<Progress>("home/load_exp_0.png", "home/load_exp_6.png", static_cast<float>(blood));
    place(*bar, qvdisplay::newLabel2(numberText(blood) + "%", fontSize14), {bar->size().w / 2, bar->size().h / 2});
    left.add(std::move(bar), AlignX::Left, 10);
    auto figure = std::make_unique<UnitFigure>(Unit::Hero, block.data["face"]);
    const bool isDrawn = !figure->empty();
    auto panel = left.finish(isDrawn ? kFigure * 0.8f : 0);
    if (isDrawn) {
        figure->setScale(kFigure / std::max({1.f, figure->size().w, figure->headHeight()}));
        figure->setZ(-1);
        place(*panel, std::move(figure), {panel->size().w - kPin - kFigure / 3, 0}, kByBottom);
        addPin(*panel, "world/ico_tag_2.png");
    }
    block.column.add(std::move(panel));
}

// One army: a face, and its numbers beside and below it.
void createWarAramyInfo(const EmailBlock& block) {
    constexpr float kIcon = 70, kRow = 45, kTitle = 85;
    createTitle2(block);
    const float width = block.column.width();
    const Value rows = block.data["content"];
    const float below = kRow * (static_cast<float>(std::max<std::size_t>(rows.size(), 2)) - 2);
    auto panel = std::make_unique<Node>();
    panel->setSize({width, kIcon + below + 10});
    const float top = panel->size().h;
    auto face = std::make_unique<FaceButton>(block.data["face"], FaceOptions{.noTips = true});
    face->setScale(kIcon / face->size().w);
    place(*panel, std::move(face), {0, top}, kByTopLeft);
    float y = top - 18;
    for (const Value& row : rows.rows()) {
        addRow(*panel, row, kTitle, width - 5, y);
        y -= kRow;
    }
    block.column.add(std::move(panel), AlignX::Left, kBelowTitle);
}

// The guild's members in a battle, each with what he lost.
void createWarAramyInfo2(const EmailBlock& block) {
    createTitleView(block);
    block.column.skip(kBelowTitle);
    const float width = block.column.width();
    const Value entries = block.data["content"];
    for (const Value& entry : entries.rows()) {
        const Value who = entry["title"];
        auto line = std::make_unique<Node>();
        line->setSize({width, kFace});
        place(*line, faceOf(who, kFace), {0, kFace / 2}, kByLeft);
        fit(*place(*line, qvdisplay::newLabel2(who["nickname"], fontSize18), {kFace + 10, kFace / 2}, kByLeft),
            width / 2 - kFace - 15);
        place(*line, qvdisplay::newLabel2(I18N("损失部队数"), fontSize18, darkColor), {width / 2, kFace / 2}, kByLeft);
        place(*line, qvdisplay::newLabel2(who["loss_num"], fontSize18), {width - 5, kFace / 2}, kByRight);
        block.column.add(std::move(line));
        block.column.add(createWarInfo(entry["content"], width), AlignX::Left, 5);
    }
}

namespace {

// One side's strength, kind by kind.
std::unique_ptr<Node> armySide(const Value& side, bool first, float width) {
    constexpr float kStrip = 25, kEdge = 8;
    Column column(width);
    auto strip = qvdisplay::scale9BgCustom(
        first ? "home/bg_basic_2.png" : "home/bg_basic_3.png", {0, 0, 51, 25}, {0, 0, 51, 25}, {width, kStrip});
    place(*strip, qvdisplay::newRichText({}, side["title"].text(), {.size = fontSize18}), {width / 2, kStrip / 2});
    column.add(std::move(strip));
    const Value who = side["face"];
    auto head = std::make_unique<Node>();
    head->setSize({width, kFace + 10});
    const float middle = head->size().h / 2, texts = kEdge + kFace + 8;
    place(*head, faceOf(who, kFace), {kEdge, middle}, kByLeft);
    auto name = qvdisplay::createNicknameLabel(who["sort"].integer(), who["nickname"], fontSize18);
    fit(*place(*head, std::move(name), {texts, middle + 12}, kByLeft), width - texts - 4);
    place<Sprite>(*head, {texts, middle - 12}, kByLeft, "home/ico_zhan.png")->setScale(0.5f);
    place(
        *head, qvdisplay::newLabelAtals(who["t_atk"], "home/num_f_2.png", {18, 22}), {texts + 26, middle - 12}, kByLeft)
        ->setScale(0.6f);
    column.add(std::move(head));
    auto rule = std::make_unique<Sprite>("home/line0-6.png");
    rule->setScale(width * 0.95f / std::max(1.f, rule->size().w), 1);
    column.add(std::move(rule), AlignX::Middle);
    const Value rows = side["list"];
    for (const Value& row : rows.rows()) {
        constexpr float kRow = 25;
        auto line = std::make_unique<Node>();
        line->setSize({width, kRow});
        addRow(*line, row, kEdge, width - kEdge, kRow / 2);
        column.add(std::move(line));
    }
    column.skip(5);
    return column.finish();
}

}  // namespace

void createAramyNumInfo(const EmailBlock& block) {
    createTitleView(block);
    block.column.skip(kBelowTitle);
    const float width = block.column.width(), half = width / 2 - 2;
    const Value sides = block.data["content"];
    std::vector<std::unique_ptr<Node>> made;
    float height = 0;
    for (std::size_t i = 0; i < std::min<std::size_t>(2, sides.size()); ++i) {
        made.push_back(armySide(sides.at(i), i == 0, half));
        height = std::max(height, made.back()->size().h);
    }
    auto row = std::make_unique<Node>();
    row->setSize({width, height});
    for (std::size_t i = 0; i < made.size(); ++i) {
        const float share = static_cast<float>(i);
        place(
            *row, qvdisplay::create9Png("home/shop_back.png", {10, 10}, {half, height}), {width * share, height},
            {share, 1});
        place(*row, std::move(made[i]), {width * share, height}, {share, 1});
    }
    block.column.add(std::move(row));
}

}  // namespace qv
