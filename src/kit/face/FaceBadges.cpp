#include "kit/face/FaceBadges.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kStar = 22;

}  // namespace

std::string countText(const Value& record) {
    if (record["count"].present()) return record["count"].text();
    const Value num = record["num"];
    return num.isNumber() && num.num() > 0 ? "x" + num.text() : "";
}

void fitCount(Label& count, const Node& face) {
    constexpr float kEdges = 16;
    fit(count, face.size().w - kEdges);
}

FaceBadges::FaceBadges(const Value& record, Size face, bool levelBelow) : levelBelow_(levelBelow) {
    setSize(face);
    passOpacity(true);
    num_ = place(*this, qvdisplay::newLabel2(countText(record)), {face.w - 12, 8}, kByBottomRight);
    num_->setZ(1);
    fitCount(*num_, *this);
    addStars(record["star"].integer());
    if (record["ui_num"].num() > 0 && record["attr"].num() == 1) addAmount(record["ui_num"].num());
}

void FaceBadges::setNum(const std::string& text, float fontSize) {
    if (fontSize > 0) num_->setFontSize(fontSize);
    num_->setText(text);
    fitCount(*num_, *this);
}

void FaceBadges::setLevel(const Value& level) {
    if (level.num() <= 0) return;
    if (level_) level_->remove();
    level_ = add(qvdisplay::createLvLabelAtals(level));
    placeLevel();
}

// In its corner, below the rank if there is one.
void FaceBadges::placeLevel() {
    if (!level_) return;
    const float top = vip_ ? std::min(vip_->box().y, size().h - 2) : size().h - 2;
    level_->setAnchor(levelBelow_ ? Vec2{1, 0} : Vec2{0, 1});
    level_->setPosition(levelBelow_ ? Vec2{size().w - 2, 4} : Vec2{4, top});
    placeStars();
}

void FaceBadges::setVip(const Value& rank) {
    if (rank.num() <= 0) return;
    if (vip_) vip_->remove();
    vip_ = add<Sprite>("icon/ico_vip" + rank.text() + ".png");
    vip_->setScale(0.8f);
    vip_->setAnchor({0, 1});
    vip_->setPosition({-10, size().h + 10});
    placeLevel();
}

void FaceBadges::addStars(int count) {
    for (int i = 0; i < std::min(count, qvdisplay::kMostStars); ++i) {
        Sprite* star = add<Sprite>("home/star_1.png");
        star->setScale(kStar / star->size().w);
        star->setAnchor({1, 1});
        star->setZ(static_cast<float>(count - i));
        stars_.push_back(star);
    }
    placeStars();
}

// From the right; each covers a part of its left neighbour, and more of it beside a long level.
void FaceBadges::placeStars() {
    constexpr float kApart = 8;
    const float taken = level_ && !levelBelow_ ? level_->box().x + level_->size().w : 0;
    const float apart =
        std::min(kApart, (size().w - taken - kStar) / std::max(1.f, static_cast<float>(stars_.size()) - 1));
    float x = size().w;
    for (Node* star : stars_) {
        star->setPosition({x, size().h + 2});
        x -= apart;
    }
}

// Digits and signs cut from pictures, side by side on a plate: "1.5k".
void FaceBadges::addAmount(double amount) {
    Sprite* plate = place<Sprite>(*this, {size().w / 2, 57}, kByBottom, "cardItem/item_face_bg_num.png");

    const auto digits = [](double number) { return qvdisplay::newLabelAtals(number, "icon/itemnum_1.png", {11, 14}); };
    const qvdisplay::SplitNumber parts = qvdisplay::splitNumber(amount);
    std::vector<std::unique_ptr<Node>> signs;
    signs.push_back(digits(parts.unit ? parts.whole : amount));
    if (parts.unit && parts.tenths > 0) {
        signs.push_back(std::make_unique<Sprite>("icon/itemnum_2.png"));
        signs.push_back(digits(parts.tenths));
    }
    if (parts.unit)
        signs.push_back(std::make_unique<Sprite>(parts.unit == 'k' ? "icon/itemnum_3.png" : "icon/itemnum_4.png"));

    float width = 0;
    for (const auto& sign : signs) width += sign->size().w;
    float x = (plate->size().w - width) / 2;
    for (auto& sign : signs) {
        sign->setAnchor({0, 0});
        sign->setPosition({x, plate->size().h / 2 - 7});
        x += sign->size().w;
        plate->adopt(std::move(sign));
    }
}

}  // namespace qv
