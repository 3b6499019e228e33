#include "kit/Money.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

std::string moneyPicture(const Value& type) {
    if (type.isNumber() && type.num() < 0) return "cardItem/card_9_" + numberText(-type.num()) + ".png";
    return "home/ico_money_" + type.text() + ".png";
}

AmountLine::AmountLine(std::string_view picture, const Value& text, AmountLook look)
    : look_(look),
      icon_(add<Sprite>()),
      text_(add(qvdisplay::newLabel2(
          text, {.size = look.fontSize, .color = look.color, .outlineColor = look.outlineColor}))) {
    passOpacity(true);
    text_->setAnchor({0, 0.5f});
    setPicture(picture);
}

void AmountLine::setPicture(std::string_view picture) {
    for (Node* part : {static_cast<Node*>(icon_), static_cast<Node*>(text_)}) part->setVisible(!picture.empty());
    if (!picture.empty()) {
        icon_->setPicture(picture);
        icon_->setScale(look_.iconScale);
    }
    layOut();
}

void AmountLine::setString(const Value& text) {
    text_->setText(text.text());
    layOut();
}

void AmountLine::setData(const Value& money) {
    if (!money["type"].present()) return;
    text_->setText(money["num"].text("0"));
    setPicture(moneyPicture(money["type"]));
}

void AmountLine::setTextColor(Colour colour) { text_->setTextColour(colour); }

void AmountLine::layOut() {
    const Size icon{icon_->size().w * look_.iconScale, icon_->size().h * look_.iconScale};
    const Vec2 middle = Vec2{icon.w / 2, icon.h / 2} + look_.iconOffset;
    icon_->setPosition(middle);
    text_->setPosition(middle + Vec2{icon.w / 2, 0} + look_.textOffset);
    setSize({text_->position().x + text_->size().w, icon.h});
}

StockLine::StockLine(float room)
    : room_(room),
      own_(place(*this, qvdisplay::newLabel2("", gameSys::fontSize18), {}, kByBottomLeft)),
      need_(place(*this, qvdisplay::newLabel2("", gameSys::fontSize18), {}, kByBottomLeft)) {}

void StockLine::show(const Value& own, double need, bool enough) {
    own_->setText(qvdisplay::formatNumber(own));
    own_->setTextColour(enough ? gameSys::whiteColor : gameSys::redColor);
    need_->setText("/" + qvdisplay::formatNumber(need));
    const float end = own_->size().w - 2 * own_->style().outline;  // the outlines of neighbours overlap
    need_->setPosition({end, 0});
    setSize({end + need_->size().w, own_->size().h});
    fit(*this, room_);
}

std::unique_ptr<AmountLine> createMoneyText(const Value& type, const Value& amount, AmountLook look) {
    return std::make_unique<AmountLine>(type.present() ? moneyPicture(type) : "", amount.present() ? amount : 0, look);
}

std::unique_ptr<Node> createPriceTag(const Value& type, const Value& amount, bool payable) {
    constexpr Size kTag{128, 40};
    constexpr Rect kButton{0, 0, 106, 47}, kStretched{28, 16, 50, 15};
    auto tag = qvdisplay::scale9BgCustom("home/btn_y_1.png", kButton, kStretched, kTag);
    if (!payable) qvdisplay::lockNode(*tag);
    const Colour colour = payable ? gameSys::WhiteColor : gameSys::redColor;
    auto price = createMoneyText(type, amount, {.fontSize = gameSys::fontSize20, .color = colour, .iconScale = 0.7f});
    fit(*place(*tag, std::move(price), {kTag.w / 2, kTag.h / 2 + 1}), kTag.w - 14);
    return tag;
}

std::unique_ptr<Node> createAmountPlate(Size size) {
    return qvdisplay::scale9BgCustom("home/ico_9bg.png", {0, 0, 50, 38}, {19, 16, 12, 6}, size);
}

TitleAtt::TitleAtt(std::string_view picture, double amount, TitleAttOptions options) : shortened_(true) {
    setSize(options.size);
    build(std::move(options.add));
    icon_ = place<Sprite>(*this, {17, size().h / 2}, kByMiddle, picture);
    setTitleNumberValue(amount);
}

TitleAtt::TitleAtt(const Value& item, TitleAttOptions options) : shortened_(false) {
    setSize(options.size);
    build(std::move(options.add));
    if (add_) add_->setData(item);
    constexpr float kWidth = 60;
    auto* face = add<FaceButton>(item, FaceOptions{.noTips = true, .noBox = true});
    face->setNumVisibleMethod(false);
    face->setAnchor({0.5f, 0.5f});
    face->setScale(kWidth / face->size().w);
    face->setPosition({17, size().h / 2});
    icon_ = face;
    setTitleNumberValue(item["num"].present() ? item["num"] : 0);
}

void TitleAtt::build(Callback<qvButton&> add) {
    constexpr int kAddTag = 999;  // by which others find the button
    setAnchor({0.5f, 0.5f});
    passOpacity(true);
    place(*this, createAmountPlate(size()), {0, size().h / 2}, kByLeft);
    label_ = place(*this, qvdisplay::newLabel2(""), {size().w / 2 + 5, size().h / 2 - 2});
    label_->setZ(1);
    if (!add) return;
    add_ = this->add<qvButton>(
        Vec2{size().w - 10, size().h / 2},
        ButtonOptions{.normalPath = "home/ico_add.png", .clickCallback = std::move(add)});
    add_->setZ(2);
    add_->setBtnTag(kAddTag);
}

void TitleAtt::setTitleNumberValue(const Value& amount) {
    constexpr float kBeside = 64;  // the signs at both ends
    label_->setText(shortened_ ? qvdisplay::formatNumber(amount) : amount.text());
    fit(*label_, size().w - kBeside);
}

void TitleAtt::setImageTexture(std::string_view picture) {
    if (auto* sprite = dynamic_cast<Sprite*>(icon_)) return sprite->setPicture(picture);
    if (qvButton* button = static_cast<FaceButton*>(icon_)->touchBtn) button->setNormalSprite(picture);
}

}  // namespace qv
