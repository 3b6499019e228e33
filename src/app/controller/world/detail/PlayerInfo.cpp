#include "app/controller/world/detail/PlayerInfo.h"

#include <string>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/world/MapPlates.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/Bodies.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr int kColumns = 4, kPlaces = 8;
constexpr float kStep = 65, kFace = 55;
constexpr Size kEquip{kStep * kColumns + 10, kStep * 2 + 10};
constexpr float kEquipFoot = 26, kBand = 46;  // under the equipment; of the name below the upper edge

enum Section { kFacts = 1, kRecord = 2, kHonours = 3 };
enum Button { kWrite = 1, kGuild = 2 };

void addName(Node& left, const Value& base) {
    const float middle = left.size().w / 2, y = left.size().h - kBand;
    const Value face = base["face"];
    auto* band = place(left, createNameBand(250), {middle, y});
    const Node* name = place(left, qvdisplay::newLabel2(base["name"], fontSize20), {middle, y});
    place<LevelBadge>(*band, {14, band->size().h / 2}, kByMiddle, face["level"].integer(1));
    if (face["vip"].present())
        place<Sprite>(left, {middle + name->size().w / 2 + 8, y}, kByLeft, "icon/ico_vip" + face["vip"].text() + ".png")
            ->setScale(0.8f);
}

void addEquipment(Node& left, const Value& equip) {
    auto* box = place(left, qvdisplay::createScale9Back2(kEquip), {left.size().w / 2, kEquipFoot}, kByBottom);
    for (int i = 0; i < kPlaces; ++i) {
        const Value worn = equip[std::to_string(i + 1)];
        const bool empty = !worn.present();
        auto* face = box->add<FaceButton>(
            empty ? Value{{"type", faceKind::kEquipMaster}, {"status", 1}, {"equip_type", i + 1}} : worn,
            FaceOptions{.noTips = empty, .touchStatus = !empty, .noPlus = true});
        face->setNumVisibleMethod(false);
        face->setAnchor(kByMiddle);
        face->setScale(kFace / face->size().w);
        const auto column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
        face->setPosition({5 + (column + 0.5f) * kStep, kEquip.h - 5 - (row + 0.5f) * kStep});
    }
}

std::unique_ptr<Node> titleOf(const Value& line) {
    return qvdisplay::newRichText({}, line["title"].text(), {.size = fontSize18, .color = darkColor});
}
std::unique_ptr<Node> contentOf(const Value& line) {
    return qvdisplay::newRichText({}, line["content"].text(), {.size = fontSize18});
}

void addFacts(Node& box, const Value& lines) {
    constexpr float kLine = 30, kContent = 145;
    float middle = box.size().h - 10 - kLine / 2;
    for (const Value& line : lines.rows()) {
        place(box, titleOf(line), {12, middle}, kByLeft);
        place(box, contentOf(line), {kContent, middle}, kByLeft);
        middle -= kLine;
    }
}

void addRecord(Node& box, const Value& section) {
    constexpr float kLine = 35, kContent = 170;
    const Value lines = section["content"];
    auto* list = box.add<List>(
        Size{box.size().w - 10, box.size().h - 10},
        Rows{
            .height = kLine,
            .fill =
                [section, lines](Node& cell, std::size_t row) {
                    const Vec2 middle{cell.size().w / 2, cell.size().h / 2};
                    if (row == 0)
                        return void(place(cell, qvdisplay::newLabel2(section["title"], fontSize18, darkColor), middle));
                    const Value line = lines.at(row - 1);
                    place(cell, qvdisplay::newLabel2(line["title"], fontSize18, darkColor), {12, middle.y}, kByLeft);
                    place(cell, qvdisplay::newLabel2(line["content"], fontSize18), {kContent, middle.y}, kByLeft);
                },
            .stripes = Stripes::SecondRow});
    list->setPosition({5, 5});
    list->show(1 + lines.size());
}

void addHonours(Node& box, const Value& honours) {
    constexpr float kMiddle = 22;
    place<ColourBox>(box, {box.size().w / 2, 44}, kByMiddle, darkColor2, Size{box.size().w - 20, 2});
    for (std::size_t i = 0; i < std::min<std::size_t>(2, honours.size()); ++i) {
        const Value honour = honours.at(i);
        const float left = 12 + static_cast<float>(i) * box.size().w / 2;
        const Node* icon = place<Sprite>(box, {left, kMiddle}, kByLeft, "home/xicon_" + honour["ico"].text() + ".png");
        const Node* title = place(box, titleOf(honour), {left + icon->size().w + 5, kMiddle}, kByLeft);
        place(box, contentOf(honour), {title->position().x + title->size().w + 20, kMiddle}, kByLeft);
    }
}

void showGuild(BaseCtrl& page, const Value& record, const Value& button) {
    if (button["url"].text().empty()) return;
    Value parm = button["param"].present() ? button["param"].copy() : Value::record();
    parm.set("id", record["id"]);
    askToShow(page, button["url"].text(), parm, [](const Value& data) {
        pushScreen("UnionPop", Value{{"type", "AddUnion"}, {"data", data}});
    });
}

}  // namespace

void addPlayerInfo(Node& left, Node& right, const Value& record, BaseCtrl& page) {
    constexpr Size kUpper{480, 170}, kLower{480, 140};
    constexpr float kPortrait = 0.6f, kHidden = 30, kSign = 0.55f;
    const Value base = record["base"];
    place<MasterBody>(left, {left.size().w / 2, kEquipFoot + kEquip.h - kHidden}, kByBottom, base["face"]["ico"])
        ->setScale(kPortrait);
    addName(left, base);
    addEquipment(left, record["equip"]);

    const float middle = right.size().w / 2, top = right.size().h - 45;
    auto* upper = place(right, qvdisplay::createScale9Back2(kUpper), {middle, top}, kByTop);
    auto* lower = place(right, qvdisplay::createScale9Back2(kLower), {middle, top - kUpper.h - 35}, kByTop);
    bool facts = false;
    for (const Value& section : record["attr"].rows()) {
        const Value content = section["content"];
        const int kind = section["type"].integer();
        if (kind == kFacts) addFacts(*upper, content), facts = true;
        if (kind == kRecord) addRecord(*lower, section);
        if (kind == kHonours) addHonours(*upper, content);
    }
    for (const Value& button : record["btn"].rows()) {
        if (button["func"].is(kWrite))
            left.add<qvButton>(
                Vec2{left.size().w - 45, left.size().h - 95},
                ButtonOptions{.normalPath = "home/ico_act_117.png", .scale = kSign, .clickCallback = [base] {
                                  pushScreen("SendEmail", Value{{"type", 2}, {"data", base}});
                              }});
        if (button["func"].is(kGuild) && facts)
            upper->add<qvButton>(
                Vec2{kUpper.w - 45, kUpper.h - 45},
                ButtonOptions{
                    .normalPath = "home/ico_act_113.png", .scale = kSign, .clickCallback = [&page, record, button] {
                        showGuild(page, record, button);
                    }});
    }
}

}  // namespace qv
