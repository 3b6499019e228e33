#include "app/controller/equip/SeniorEquipCtrl.h"

#include <algorithm>

#include "app/message/qvAlertManager.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/card.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kBoard{630, 490}, kPanel{245, 320};
constexpr float kRow = 34, kHead = kPanel.h - 6 * kRow - 4, kPanelY = kBoard.h - 18 - kPanel.h / 2;
constexpr float kWorn = 148, kMaterial = kBoard.w - 148;  // middles of the panels
constexpr float kTexts = 92;                              // beside the face
constexpr std::size_t kMostLines = 6;
enum Choice { kRestore = 1, kKeep };

std::unique_ptr<Node> createLine(const Value& line, float room) {
    auto row = std::make_unique<Node>();
    const Node* title = place(
        *row, qvdisplay::newLabel2(line["title"], fontSize18, qvdisplay::hexToRGB(line["title_color"], whiteColor)),
        {0, kRow / 2}, kByLeft);
    const Node* content = place(
        *row, qvdisplay::newLabel2(line["content"], fontSize18, qvdisplay::hexToRGB(line["content_color"], whiteColor)),
        {title->size().w + 8, kRow / 2}, kByLeft);
    row->setSize({title->size().w + 8 + content->size().w, kRow});
    fit(*row, room);
    return row;
}

Node* addMain(Node& panel, const Value& text) {
    return place(
        panel, qvdisplay::newRichText({180, 0}, text, {.size = fontSize16, .color = darkColor}),
        {kTexts, kPanel.h - 64}, kByTopLeft);
}

std::unique_ptr<ColourBox> createLight() {
    return std::make_unique<ColourBox>(Colour{255, 214, 90, 110}, Size{kPanel.w - 8, kRow});
}

}  // namespace

SeniorEquipCtrl::SeniorEquipCtrl(const Value& pieces)
    : PopCtrl("SeniorEquipCtrl", {.size = kBoard}),
      worn_(pieces["worn"]),
      material_(pieces["material"]),
      dice_(static_cast<std::uint64_t>(Loop::get().clock.wallMs())) {
    board_ = setBackGroundType(2, {}).content;
    wornPanel_ = addPiece(worn_, kWorn);
    main_ = addMain(*wornPanel_, worn_["main_attr"]);
    addLines(*wornPanel_, worn_, true);
    materialPanel_ = addPiece(material_, kMaterial);
    addMain(*materialPanel_, material_["main_attr"]);
    addLines(*materialPanel_, material_, false);
    place<Sprite>(*board_, {kBoard.w / 2, kPanelY}, kByMiddle, "home/arrow_jj.png")->setFlip(true, false);
    const auto explain = [&](const char* text, float x) {
        place(*board_, qvdisplay::newLabel2(I18N(text), fontSize16, darkColor), {x, kPanelY - kPanel.h / 2 - 20});
    };
    explain("选择一条属性进行洗炼", kWorn);
    explain("附加属性将随机覆盖到原饰品上", kMaterial);
    const Value cost = material_["replace_cost_money"];
    constexpr Size kPlate{140, 34};
    const Node* title = place(*board_, qvdisplay::newLabel2(I18N("消 耗"), fontSize18, darkColor), {36, 46}, kByLeft);
    Node* plate = place(*board_, createAmountPlate(kPlate), {44 + title->size().w, 46}, kByLeft);
    place(
        *plate, createMoneyText(cost["type"], cost["num"].text("0"), {.fontSize = fontSize18, .iconScale = 0.7f}),
        {kPlate.w / 2, kPlate.h / 2});
    refine_ = board_->add<qvButton>(
        Vec2{kBoard.w / 2, 46},
        ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("洗 炼"), .clickCallback = [this] { refine(); }});
    refine_->setUsable(cost["num"].present());
}

Node* SeniorEquipCtrl::addPiece(const Value& piece, float middle) {
    constexpr float kFace = 76;
    Node* panel = place(*board_, qvdisplay::createScale9Back2(kPanel), {middle, kPanelY});
    auto face = std::make_unique<FaceButton>(piece, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    face->setScale(kFace / face->size().w);
    place(*panel, std::move(face), {8, kPanel.h - 8}, kByTopLeft);
    auto name = qvdisplay::createNicknameLabel(piece["sort"].integer(), piece["name"], fontSize18);
    fit(*name, kPanel.w - kTexts - 6);
    place(*panel, std::move(name), {kTexts, kPanel.h - 22}, kByLeft);
    const Node* title =
        place(*panel, qvdisplay::newLabel2(I18N("主属性"), fontSize16, darkColor), {kTexts, kPanel.h - 48}, kByLeft);
    place(
        *panel, qvdisplay::newRichText({180, 0}, piece["main_attr_max"], {.size = fontSize16}),
        {kTexts + title->size().w + 4, kPanel.h - 36}, kByTopLeft);
    return panel;
}

// Below the last line there is room for a new one.
void SeniorEquipCtrl::addLines(Node& panel, const Value& piece, bool choosable) {
    const Value lines = piece["base"];
    for (std::size_t i = 0; i < kMostLines; ++i) {
        auto* row = place<Node>(panel, {4, kPanel.h - kHead - kRow * static_cast<float>(i)}, kByTopLeft);
        row->setSize({kPanel.w - 8, kRow});
        if (i % 2 == 0) place(*row, qvdisplay::createStripe(row->size()), {row->size().w / 2, kRow / 2});
        if (i > lines.size() || (i == lines.size() && !choosable)) continue;
        const Value line = lines.at(i);
        Node* mark = row->add(createLight());
        mark->setVisible(false);
        const float left = choosable ? 34 : 14;
        place(
            *row, createLine(line.present() ? line : Value{{"title", I18N("空")}}, row->size().w - left - 6),
            {left, kRow / 2}, kByLeft);
        if (!choosable) continue;
        marks_.push_back(mark);
        auto* tick = place<Sprite>(*row, {18, kRow / 2}, kByMiddle, "home/checked.png");
        tick->setScale(0.45f);
        tick->setVisible(false);
        tick->setName("mark");
        const Value position = line.present() ? line["position"] : Value(0);
        row->add<qvButton>(
            Vec2{row->size().w / 2, kRow / 2},
            ButtonOptions{
                .size = row->size(), .isScale = false, .clickCallback = [this, i, position] { choose(i, position); }});
        if (!line.present()) choose(i, position);
    }
}

void SeniorEquipCtrl::choose(std::size_t row, const Value& position) {
    chosen_ = position;
    for (std::size_t i = 0; i < marks_.size(); ++i) {
        marks_[i]->setVisible(i == row);
        marks_[i]->parent()->child("mark")->setVisible(i == row);
    }
}

// Refining ----------------------------------------------------------------------------------------------------------

void SeniorEquipCtrl::refine() {
    if (!chosen_.present()) return gqvAlertManager().createAlertView1(I18N("选择一条属性进行洗炼"));
    // The material is used up also when the player has closed this before the answer.
    const auto done = [page = Weak(this)](const Value& reply) {
        const Value data = reply["data"];
        if (data["list"].present()) Loop::get().events.dispatch(eventSys::SENIOR_EQUIP, data);
        if (page) page.get()->refined(data);
    };
    const Value parm = Value{{"bid", worn_["bid"]}, {"stuff_bid", material_["bid"]}, {"pos", chosen_}};
    sendForGood(serverApi::card_do_replace_equip_master, parm, done, {}, {.oneAtATime = true});
}

void SeniorEquipCtrl::refined(const Value& data) {
    if (data["main_attr"].present()) {
        main_->remove();
        main_ = addMain(*wornPanel_, data["main_attr"]);
    }
    if (data["replace"].present()) roll(data["replace"]);
}

void SeniorEquipCtrl::roll(const Value& result) {
    constexpr float kRound = kMostLines * kRow;
    constexpr double kSeconds = 4;
    if (roll_) roll_.get()->remove();
    refine_->setTouchEnabled(false);
    const Size lines{kPanel.w - 8, kRow * static_cast<float>(material_["base"].size())};
    Node* area = place<Clip>(*materialPanel_, {4, kPanel.h - kHead}, kByTopLeft, lines);
    roll_ = Weak<Node>(area);
    const int lights = 10 + dice_.randNumber(11);
    Node* strip = area->add<Node>();
    for (int i = 0; i < lights; ++i)
        place(*strip, createLight(), {0, lines.h + kRound * static_cast<float>(i)}, kByBottomLeft);
    const float beyond = (kMostLines - static_cast<float>(result["chose_stuff_position"].num(1))) * kRow;
    strip->run(
        seq(moveBy({0, beyond - kRound * static_cast<float>(lights)}, kSeconds, ease::inOut), call([this, result] {
                refine_->setTouchEnabled(true);
                showResult(result);
            })));
}

// The choice ---------------------------------------------------------------------------------------------------------

void SeniorEquipCtrl::showResult(const Value& result) {
    constexpr Size kWindow{455, 290}, kBox{420, 110};
    const Size view = size();
    Node* layer = add<Node>();
    layer->setSize(view);
    layer->setZ(200);
    addVeil(*layer);
    const Window window = createWindow1(*layer, kWindow);
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition({view.w / 2, view.h / 2});
    Node& content = *window.content;
    place<Sprite>(content, {kWindow.w / 2, kWindow.h - 34}, kByMiddle, "home/lz_xl_wd.png");
    Node* box = place(content, qvdisplay::createScale9Back2(kBox), {kWindow.w / 2, 170});
    const auto column = [&](float x, const char* title, const char* field) {
        place(*box, qvdisplay::newLabel2(I18N(title), fontSize18, darkColor), {x, kBox.h - 28});
        place(*box, createLine(result[field], kBox.w / 2 - 16), {x, 36});
    };
    column(kBox.w * 0.25f, "原属性", "old_attr");
    column(kBox.w * 0.75f, "新属性", "new_attr");
    const Value price = result["need_money"];
    if (price.present()) {
        const Node* title =
            place(content, qvdisplay::newLabel2(I18N("恢复消耗"), fontSize18, darkColor), {50, 88}, kByLeft);
        place(
            content,
            createMoneyText(price["type"], price["num"].text("0"), {.fontSize = fontSize18, .iconScale = 0.7f}),
            {60 + title->size().w, 88}, kByLeft);
    }
    const auto button = [&](float x, Look look, const char* text, Choice choice) {
        return content.add<qvButton>(
            Vec2{x, 40},
            ButtonOptions{.look = look, .text = I18N(text), .clickCallback = [this, choice] { decide(choice); }});
    };
    button(kWindow.w / 2 - 100, Look::Quiet, "恢 复", kRestore)->setUsable(price["num"].present());
    button(kWindow.w / 2 + 100, Look::Main, "确 定", kKeep);
}

void SeniorEquipCtrl::decide(int kind) {
    if (gqvHttpRequestManager().isAsking(scope().number())) return;  // he has decided
    const auto decided = [this](const Value& data) {
        Loop::get().events.dispatch(eventSys::SENIOR_EQUIP_REFRESH, data);
        closeSelf();
    };
    // The new line is there already, so nothing is lost; and there is no other way out.
    const auto failed = [this, kind] {
        if (kind == kKeep) closeSelf();
    };
    act(serverApi::card_do_replace_equip_master_op, Value{{"type", kind}, {"bid", worn_["bid"]}}, decided, failed);
}

}  // namespace qv
