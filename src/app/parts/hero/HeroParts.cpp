#include "app/parts/hero/HeroParts.h"

#include "app/navigation/Screens.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/serverApi/bag.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

Value equipmentAt(const Value& hero, int slot) {
    const Value sent = hero["equip"][std::to_string(slot)];
    Value piece = sent.present() ? sent.copy() : Value{{"status", 1}, {"equip_type", slot}};
    piece.set("type", faceKind::kEquip);
    if (piece["status"].num() == 0) piece.erase("status");  // it is worn, and its face knows that by no status
    return piece;
}

void chooseFromBag(const std::string& title, const Value& wanted, const Value& wear, const Value& details) {
    pushScreen(
        "BagContentCtrl", Value{
                              {"url", std::string(serverApi::choose_bag_list)},
                              {"parm", wanted},
                              {"wear", wear},
                              {"title", title},
                              {"details", details}});
}

void chooseEquipment(const std::string& title, const Value& hero, const Value& place) {
    const Value type = faceKind::kEquip, position = hero["position"];
    chooseFromBag(
        title, {{"position", position}, {"cid", hero["cid"]}, {"equip_type", place["equip_type"]}, {"type", type}},
        {{"type", type}, {"position", position}, {"hero_bid", hero["bid"]}});
}

std::unique_ptr<Node> createHalf(Size size) { return qvdisplay::createScale9Back10(size); }

// The hero ----------------------------------------------------------------------------------------------------------

HeroStage::HeroStage(const Value& hero, std::function<void()> details) {
    constexpr float kFigure = 0.55f, kGround = kHeroHalf.h - 317, kStand = 165, middle = kHeroHalf.w / 2;
    setSize(kHeroHalf);
    place(*this, createHalf(kHeroHalf), {middle, kHeroHalf.h / 2});
    auto* stand = place<Sprite>(*this, {middle, kGround}, kByBottom, "home/table.png");
    stand->setScale(kStand / stand->size().w);
    place<UnitFigure>(*this, {middle, kGround + 30}, kByBottom, Unit::Hero, hero, UnitOptions{.scale = kFigure});
    place(*this, qvdisplay::createStarNode(hero["star"].integer()), {middle, kGround + 34});
    place(*this, powerPlate(hero["t_atk"], hero["level"]), {middle, kGround});
    place(*this, heroPlate(hero), {middle, kHeroHalf.h - 50});
    place(
        *this, qvdisplay::newLabel2(I18N("资质 ") + hero["qty"].text("0"), fontSize24, yellowColor),
        {middle, kHeroHalf.h - 85});
    if (details)
        add<qvButton>(
            Vec2{290, kHeroHalf.h - 102},
            ButtonOptions{.normalPath = "home/btn_sx_2.png", .clickCallback = [details] { details(); }});
}

// Attributes --------------------------------------------------------------------------------------------------------

AttributeBox::AttributeBox(const Value& lines) {
    constexpr Size kBox{305, 215};
    setSize(kBox);
    place(*this, qvdisplay::createScale9Back10(kBox), {kBox.w / 2, kBox.h / 2});
    show(lines);
}

void AttributeBox::show(const Value& lines) {
    constexpr float kInset = 8, kIcon = 38, kTitle = 60, kValue = 192, kGain = 200;
    constexpr std::size_t kAtOnce = 7;
    const Size room{size().w, size().h - 2 * kInset};
    const float row = room.h / kAtOnce;
    if (scroll_) scroll_->remove();
    lines_.clear();
    scroll_ = place<ScrollView>(*this, {0, kInset}, kByBottomLeft, room);
    scroll_->setInnerSize({room.w, row * static_cast<float>(lines.size())}, true);
    scroll_->setDragging(lines.size() > kAtOnce);
    Node& inner = scroll_->inner();
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Value line = lines.at(i), next = line["content2"];
        const float y = inner.size().h - row * (static_cast<float>(i) + 0.5f);
        auto* icon = place<Sprite>(inner, {kIcon, y}, kByMiddle, "home/ico_basic_" + line["attr_key"].text() + ".png");
        icon->setScale(28 / icon->size().w);
        const auto text = [&](const Value& words, float x, Vec2 point, Colour colour) {
            return place(inner, qvdisplay::newLabel2(words, fontSize18, colour), {x, y}, point);
        };
        const Node* title = text(line["title"], kTitle, kByLeft, darkColor);
        fit(*text(line["content"], kValue, kByRight, whiteColor), kValue - kTitle - title->size().w - 4);
        if (next.present()) place<Sprite>(inner, {kGain + 10, y}, kByMiddle, "home/arrow_2.png")->setScale(0.8f);
        lines_.push_back(
            {line["attr_key"].text(), text(next, next.present() ? kGain + 26 : kGain, kByLeft, greenColor)});
    }
}

void AttributeBox::showGain(std::string_view attribute, double gain) {
    for (const Line& line : lines_)
        if (line.attribute == attribute) line.gain->setText(gain != 0 ? "+" + numberText(gain) : "");
}

// Materials ---------------------------------------------------------------------------------------------------------

std::unique_ptr<Node> createMaterialBox(const Value& stuff, std::function<void(FaceButton&)> choose) {
    constexpr int kToChoose = 1;
    constexpr Size kBox{455, 125};
    constexpr float kFirst = 60, kBetween = 105, kLine = 26;
    auto box = qvdisplay::createScale9Back2(kBox);
    float x = kFirst;
    for (const Value& thing : stuff["props"].rows()) {
        const bool open = thing["status"].is(kToChoose);
        auto* face = place<FaceButton>(
            *box, {x, kBox.h / 2}, kByMiddle, thing,
            FaceOptions{
                .callback =
                    [choose, open](FaceButton& slot) {
                        if (open) choose(slot);
                    },
                .noTips = open,
                .smallPlus = SmallPlus::UpperRight});
        if (thing["num"].present() && thing["need_num"].present()) {
            const auto show = [face, needed = thing["need_num"].text()](const Value& owned) {
                face->setCustomNumMethod(owned.text() + "/" + needed, fontSize18);
            };
            show(thing["num"]);
            face->scope().on(eventSys::KEY_SHOPBUY_EVENT, [show, cid = thing["cid"]](const Value& purchase) {
                if (purchase["info"]["cid"].sameText(cid)) show(purchase["mynum"]);
            });
        }
        if (open)
            place(
                *face, qvdisplay::newLabel2(I18N("选择\n材料"), fontSize18, yellowColor),
                {face->size().w / 2, face->size().h / 2 + 10});
        x += kBetween;
    }
    const Value words = stuff["info"];
    if (words.size() == 0) return box;
    x -= kFirst - 15;
    place(*box, qvdisplay::newLabel2(I18N("需要的材料"), fontSize18, darkColor), {x, kBox.h / 2 + kLine}, kByLeft);
    for (std::size_t i = 0; i < std::min<std::size_t>(words.size(), 2); ++i)
        fit(*place(
                *box, qvdisplay::newLabel2(words.at(i)["title"], fontSize18),
                {x, kBox.h / 2 - kLine * static_cast<float>(i)}, kByLeft),
            kBox.w - x - 10);
    return box;
}

// Costs -------------------------------------------------------------------------------------------------------------

CostLine::CostLine(std::string_view picture, const Value& owned, const Value& cost) {
    constexpr Size kLine{460, 40}, kPlate{165, 38};
    setSize(kLine);
    const auto addHalf = [&](const char* title, const Value& amount, float left) {
        const Node* name =
            place(*this, qvdisplay::newLabel2(I18N(title), fontSize20, darkColor), {left, kLine.h / 2}, kByLeft);
        auto* plate = place(*this, createAmountPlate(kPlate), {left + name->size().w + 8, kLine.h / 2}, kByLeft);
        auto* sign = place<Sprite>(*plate, {17, kPlate.h / 2}, kByMiddle, picture);
        sign->setScale(std::min(1.f, 40 / sign->size().h));
        return place(*plate, qvdisplay::newLabel2(amount.text("0"), fontSize20), {kPlate.w / 2 + 12, kPlate.h / 2});
    };
    owned_ = addHalf("拥有", owned, 0);
    cost_ = addHalf("消耗", cost, kLine.w / 2 + 10);
}

void CostLine::setOwned(const Value& owned) { owned_->setText(owned.text("0")); }
void CostLine::setCost(const Value& cost) { cost_->setText(cost.text("0")); }

void CostLine::follow(const Value& money) {
    scope().on(
        eventSys::NAME_USERDATA, [this, name = "v_money" + money.text()](const Value&) { setOwned(USER_DATA[name]); });
}

}  // namespace qv
