#include "app/parts/items/ItemPanel.h"

#include "app/parts/hero/InfoSections.h"
#include "app/parts/items/ThingSections.h"
#include "constant/I18N.h"
#include "constant/moneySys.h"
#include "engine/ScrollView.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"
#include "kit/text/TextRows.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kMiddle = ItemPanel::kSize.w / 2, kWidth = 282, kTexts = 112, kStrip = 62;  // of the buttons

std::unique_ptr<Node> createDescription(const Value& words) {
    constexpr float kEdge = 14;
    Column text(kWidth - 2 * kEdge), column(kWidth);
    text.add(
        qvdisplay::newRichText({text.width(), 0}, words.text(), {.size = fontSize20, .color = kInk, .outline = 0}));
    column.add(text.finish(), AlignX::Middle, kEdge);
    column.skip(kEdge);
    return column.finish();
}

std::unique_ptr<Node> createProduct(const Value& lines) {
    constexpr Colour kGreen{28, 112, 40};
    Column column(kWidth);
    addSectionLines(column, I18N("成品属性"), lines, kGreen);
    return column.finish();
}

// Its lines have colours of their own, made for dark backs.
std::unique_ptr<Node> createArtifact(const Value& item) {
    constexpr float kEdge = 14;
    Column column(kWidth);
    for (const char* part : {"base", "other_base"}) {
        if (item[part].size() == 0) continue;
        column.add(qvdisplay::newLabel2(I18N("附加属性"), fontSize18, darkColor), AlignX::Middle, 10);
        column.skip(6);
        column.add(
            std::make_unique<TextRows>(
                item[part], kWidth - 2 * kEdge,
                TextRowsLook{
                    .udPadding = 5,
                    .titleColor = whiteColor,
                    .contentColor = whiteColor,
                    .titleOutline = 2,
                    .contentOutline = 2}),
            AlignX::Middle);
    }
    if (const Value gems = item["stone_list"]; gems.size() > 0) {  // written in ink
        auto lines = createThingSections(Value{{"stone_list", gems}}, kWidth, GemLines::Gems);
        auto paper = qvdisplay::createScale9Back5(lines->size());
        place(*paper, std::move(lines), {}, kByBottomLeft);
        column.add(std::move(paper));
    }
    return column.finish();
}

std::unique_ptr<Node> createHeroLines(const Value& hero) {
    Column column(kWidth);
    column.add(
        std::make_unique<TextRows>(
            hero["base_info"], kWidth - 36,
            TextRowsLook{
                .udPadding = 5,
                .titleColor = kInk,
                .contentColor = inkOfQuality(1),
                .contentPositionX = 130,
                .contentAlignment = AlignX::Right}),
        AlignX::Middle, 12);
    return column.finish();
}

std::unique_ptr<Node> createContent(const ItemLook& look, const Value& item) {
    switch (look.body) {
        case ItemLook::Body::Tips:
            return createDescription(item["tips"]);
        case ItemLook::Body::Description:
            return createDescription(item["desc"]);
        case ItemLook::Body::Equipment:
            return createThingSections(
                item, kWidth, look.line == ItemLook::Line::Chosen ? GemLines::Places : GemLines::SetPlaces);
        case ItemLook::Body::HerosEquipment:
            return createThingSections(item, kWidth, GemLines::GemsAndLocked);
        case ItemLook::Body::Gem:
            return createGemSections(item, kWidth);
        case ItemLook::Body::Product:
            return createProduct(item["base"]);
        case ItemLook::Body::Hero:
            return createHeroLines(item);
        default:
            return createArtifact(item);
    }
}

}  // namespace

ItemPanel::ItemPanel(
    const Value& item, const ItemLook& look, const std::vector<ItemButton>& buttons, std::function<void()> share)
    : item_(item) {
    constexpr float kPrice = 40;
    setSize(kSize);
    addHead(look, std::move(share));
    addBody(look, kStrip + (look.price ? kPrice : 0));
    if (look.price) addPrice(kStrip + kPrice / 2 - 2);
    addButtons(buttons);
}

void ItemPanel::addHead(const ItemLook& look, std::function<void()> share) {
    constexpr float kFace = 86;
    const bool gains = look.line == ItemLook::Line::MainGain || look.line == ItemLook::Line::MainGainAndMost;
    const Size size{kWidth, gains ? 140.f : 108.f};
    Node* head = place(*this, qvdisplay::createScale9Back10(size), {kMiddle, kSize.h - 4}, kByTop);
    top_ = kSize.h - 4 - size.h;
    const bool named = look.title.empty();
    auto face = std::make_unique<FaceButton>(item_, FaceOptions{.noTips = named, .touchStatus = !named});
    face->setNumVisibleMethod(false);
    face->setScale(kFace / face->size().w);
    place(*head, std::move(face), {11, size.h - 11}, kByTopLeft);
    auto name = named ? qvdisplay::createNicknameLabel(item_["sort"].integer(), item_["name"], fontSize22)
                      : qvdisplay::newLabel2(look.title, fontSize24, magentaColor);
    const float room = size.w - kTexts - 12;
    fit(*name, room);
    place(*head, std::move(name), {kTexts, size.h - 27}, kByLeft);
    addLine(*head, look);
    if (share)
        head->add<qvButton>(
            Vec2{size.w - 25, 22},
            ButtonOptions{.normalPath = "home/btn_sx_5.png", .scale = 0.7f, .clickCallback = [share] { share(); }});
}

void ItemPanel::addLine(Node& head, const ItemLook& look) {
    using Line = ItemLook::Line;
    const Line line = look.line;
    const bool gains = line == Line::MainGain || line == Line::MainGainAndMost;
    const float size = gains ? fontSize18 : fontSize20;
    const auto pair = [&](const char* title, const std::string& value) {
        const Node* label =
            place(head, qvdisplay::newLabel2(I18N(title), size, darkColor), {kTexts, head.size().h - 56}, kByLeft);
        if (!value.empty())
            place(head, qvdisplay::newLabel2(value, size), {kTexts + label->size().w + 8, head.size().h - 56}, kByLeft);
        return kTexts + label->size().w + 8;
    };
    const auto rich = [&](const char* field, Vec2 at, float width) {
        place(
            head, qvdisplay::newRichText({width, 0}, item_[field], {.size = fontSize18, .color = darkColor}), at,
            kByTopLeft);
    };
    const std::string level = item_["level"].text("0") + "/" + item_["level_max"].text("0");
    if (line == Line::Owned) pair("拥有", item_["num"].text("0"));
    if (line == Line::Strength) pair("强化等级", level);
    if (line == Line::Level) pair("等级", level);
    if (line == Line::Chosen) pair("选中数量", look.chosen);
    if (!gains) return;
    const float x = pair("主属性", "");
    if (line == Line::MainGainAndMost) rich("main_attr_max", {x, head.size().h - 44}, kWidth - x - 8);
    rich("main_attr", {kTexts, head.size().h - 78}, kWidth - kTexts - 40);
}

void ItemPanel::addBody(const ItemLook& look, float bottom) {
    constexpr float kGap = 6, kInset = 8;
    const Size size{kWidth, top_ - bottom - kGap};
    const Vec2 middle{kMiddle, bottom + size.h / 2};
    if (look.body == ItemLook::Body::Artifact)
        place(*this, qvdisplay::createScale9Back2(size), middle);
    else
        place(*this, qvdisplay::createScale9Back5(size), middle);
    place(*this, createScroll({kWidth, size.h - 2 * kInset}, createContent(look, item_)), middle);
}

void ItemPanel::addPrice(float y) {
    constexpr Size kPlate{150, 34};
    const Node* title = place(*this, qvdisplay::newLabel2(I18N("售 价"), fontSize18, darkColor), {24, y}, kByLeft);
    Node* plate = place(*this, createAmountPlate(kPlate), {36 + title->size().w, y}, kByLeft);
    place(
        *plate,
        createMoneyText(moneySys::kGold, item_["money"]["num"].text("0"), {.fontSize = fontSize18, .iconScale = 0.7f}),
        {kPlate.w / 2, kPlate.h / 2});
}

void ItemPanel::addButtons(const std::vector<ItemButton>& buttons) {
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const float share = buttons.size() == 1 ? 0.5f : i == 0 ? 0.26f : 0.74f;
        auto* button = add<qvButton>(
            Vec2{kSize.w * share, kStrip / 2 - 2},
            ButtonOptions{
                .normalPath = buttons[i].main ? "home/btn_bz_1.png" : "home/btn_bz_3.png",
                .scale = 0.84f,
                .text = buttons[i].text,
                .clickCallback = [press = buttons[i].press] { press(); }});
        button->setName(item_["bid"].text());  // who presses on when it is used up does not mean the next thing
        if (buttons[i].main) main_ = button;
    }
}

}  // namespace qv
