#include "kit/face/FaceButton.h"

#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/FaceBadges.h"
#include "kit/face/FacePictures.h"
#include "kit/face/FaceSlot.h"
#include "kit/face/UnionLogo.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace faceKind;

namespace {

constexpr float kSide = 94, kSkillSide = 100;

Sprite* addMiddle(Node& node, std::string_view picture) {
    Sprite* sprite = place<Sprite>(node, {node.size().w / 2, node.size().h / 2}, kByMiddle, picture);
    return sprite;
}

int kindOf(const Value& record) {
    const int type = record["type"].integer(kHero);
    switch (type) {
        case 11:
        case 105:
            return kHero;
        case 91:
        case 92:
            return kItem;
        default:
            return type;
    }
}

std::vector<std::string> glowFrames() {
    std::vector<std::string> names;
    for (int i = 0; i <= 12; ++i)
        names.push_back("cardBg/LG_" + std::string(i < 10 ? "0" : "") + std::to_string(i) + ".png");
    return names;
}

}  // namespace

FaceButton::FaceButton(Value record, FaceOptions options)
    : record_(std::move(record)), options_(std::move(options)), kind_(options_.kind ? options_.kind : kindOf(record_)) {
    passOpacity(true);
    switch (kind_) {
        case kNothing:
            return;
        case kHero:
        case kSoldier:
        case kEquip:
        case kStone:
        case kMaster:
        case kEquipMaster:
        case kItem:
        case kItemImage:
        case kProp:
            addStandard();
            break;
        case kSkill:
            addSkill();
            break;
        case kBook:
            addBook();
            break;
        case kUnionLogo:
            addUnionLogo();
            break;
        default:
            addPlain();
    }
    if (record_["type"].is(kFragment) || (kind_ == kItem && record_["attr"].num() == 103)) addCornerMark();
}

// Heroes, soldiers, equipment, gems, lords, artifacts, items, props: a framed square with badges.
void FaceButton::addStandard() {
    setSize({kSide, kSide});
    const Value status = record_["status"];
    const bool slot = status.num() == 1 || status.num() == 2 || (kind_ == kEquipMaster && status.num() == 0);
    if (!status.present()) {
        addThing();
    } else if (slot) {
        FaceSlot* place = add<FaceSlot>(kind_, record_, options_);
        place->setPosition({kSide / 2, kSide / 2});
        plus_ = place->plus();
    }
    badges_ = add<FaceBadges>(record_, size(), kind_ == kMaster);
    badges_->setZ(100);
    if (!options_.noLevel) badges_->setLevel(record_["level"]);
    badges_->setVip(record_["vip"]);
    addTouch();
}

// What a face in a circle shows is cut to it; gems are round by themselves.
Node& FaceButton::addGroup() {
    auto group = std::make_unique<Node>();
    group->setSize(size());
    group->passOpacity(true);
    Node& made = *group;
    if (options_.circle && kind_ != kStone)
        add(qvdisplay::createMaskCircleNodeWithShape(std::move(group)));
    else
        add(std::move(group));
    return made;
}

void FaceButton::addThing() {
    Node& group = addGroup();
    auto picture = std::make_unique<Sprite>(getCardPathByType(kind_, record_));
    if (picture->empty()) {
        addMissing(group);
        return addMarks(group);
    }

    const bool framed = record_["noborder"].num() != 1 && !options_.noBox;
    const FaceFrames frames = faceFrames(kind_, record_, options_.circle);
    if (framed) boxBack = addMiddle(group, frames.back);
    const float width = picture->size().w;
    if (kind_ == kEquip || (kind_ == kEquipMaster && framed)) picture->setScale(80 / width);
    if (kind_ == kItemImage) picture->setScale(50 / width);
    picture->setPosition({kSide / 2, kSide / 2});
    Sprite& thing = *group.add(std::move(picture));
    if (kind_ == kEquip) addGems(thing, width);
    if (framed) box = addMiddle(group, frames.front);
    if (kind_ == kEquipMaster && framed)
        addMiddle(group, "")->run(forever(playFrames("animation/home/shenqi_ani.plist")));
    addMarks(group);
}

void FaceButton::addMissing(Node& group) {
    if (kind_ != kHero && kind_ != kSoldier && kind_ != kMaster) {
        constexpr const char* kDefault = "cardBg/card_item_default.png";
        if (kind_ == kStone && options_.circle)  // this picture is not round
            place(group, qvdisplay::createMaskCircleSpriteWithShape(kDefault), {kSide / 2, kSide / 2});
        else
            addMiddle(group, kDefault);
        return;
    }
    boxBack = addMiddle(group, "cardBg/card_face_bg_0.png");
    addMiddle(group, "card_1_0_face.png");
    box = addMiddle(group, "cardBg/card_face_bg_0_0.png");
}

void FaceButton::addMarks(Node& group) {
    if (kind_ == kHero || kind_ == kSoldier) {
        if (record_["super"].num() == 1) addMiddle(group, "cardBg/card_bg_pat.png")->setScale(0.6f);
        const Value branch = record_[kind_ == kHero ? "role_type" : "army_type"];
        if (!branch.present()) return;
        Sprite* badge = place<Sprite>(group, {4, 4}, kByBottomLeft, "cardBg/arm_" + branch.text() + ".png");
        badge->setScale(0.75f);
    } else if (kind_ == kEquip && record_["light"].num() == 1) {
        addMiddle(group, "")->run(forever(playFrames(FrameList(glowFrames()))));
    }
}

// The gems set into an equipment stand side by side along its lower edge.
void FaceButton::addGems(Node& picture, float width) {
    const float slot = width / 4;
    float x = slot / 2;
    for (const char* key : {"1", "2", "3", "4"}) {
        const Value socket = record_["stone_list"][key], gem = socket["stone_data"];
        if (!socket.present() || socket["status"].num() == 2) continue;
        Node* face = place<FaceButton>(
            picture, {x, 2}, kByBottom, gem.present() ? gem : socket,
            FaceOptions{
                .kind = kStone, .noTips = true, .circle = true, .touchStatus = options_.touchStatus, .noTitle = true});
        face->setScale(slot / face->size().w);
        x += slot;
    }
}

void FaceButton::addTouch() {
    Callback<qvButton&> tap;
    if (!options_.noTips || options_.callback) tap = [this] { tapped(); };
    touchBtn = add<qvButton>(
        Vec2{size().w / 2, size().h / 2}, ButtonOptions{
                                              .size = size(),
                                              .touchStatus = options_.touchStatus,
                                              .swallowTouches = options_.swallow,
                                              .boxNode = options_.boxNode,
                                              .longpress = options_.longpress,
                                              .isScale = false,
                                              .silent = options_.silent,
                                              .clickCallback = std::move(tap)});
    touchBtn->setZ(100);
    if (record_["status"].num() == 2) touchBtn->setTouchEnabled(false);
}

void FaceButton::tapped() {
    const bool slot = record_["status"].present() && (badges_ || kind_ == kSkill);
    const bool tells = kind_ != kBook && !options_.noTips && !slot;
    if (TipCards* cards = TipCards::find(); cards && tells) cards->showTips(*this, record_);
    options_.callback(*this, record_);
}

void FaceButton::addSkill() {
    setSize({kSkillSide, kSkillSide});
    boxBack = addMiddle(*this, "cardBg/card_jn_bg.png");
    const Value status = record_["status"];
    const Colour colour = qvdisplay::nickNameColor(record_["sort"].integer());
    const bool empty = status.num() == 1, locked = status.num() == 2;
    if (locked) {
        addMiddle(*this, "home/lock.png");
    } else if (!empty) {
        Sprite* picture =
            addMiddle(*this, "cardSkill/card_" + record_["type"].text() + "_" + record_["ico"].text() + ".png");
        if (picture->empty()) picture->setPicture("cardBg/card_item_default.png");
    }
    name_ = place(
        *this, qvdisplay::newLabel2(record_[empty || locked ? "title" : "name"], gameSys::fontSize18, colour),
        {kSkillSide / 2, empty ? kSkillSide / 2 : 10});
    name_->setZ(10);
    name_->setVisible(empty || locked);
    box = addMiddle(
        *this,
        empty || locked ? "cardBg/card_jn_bg_0_0.png" : "cardBg/card_jn_bg_" + record_["sort"].text("0") + "_0.png");
    if (record_["skill_type"].num() == 2) {
        place<Sprite>(*this, {kSkillSide / 2, 0}, kByBottom, "cardBg/card_jn_bg_pat.png");
    }
    addTouch();
}

void FaceButton::addBook() {
    setSize({kSkillSide, kSkillSide});
    if (!options_.noBox) {
        boxBack = addMiddle(*this, "cardBg/card_jn_bg.png");
        box = addMiddle(*this, "cardBg/card_jn_bg_0_0.png");
    }
    addMiddle(*this, getCardPathByType(kind_, record_));
    addTouch();
}

// Everything else is as large as its picture and has no frame of its own.
void FaceButton::addPlain() {
    auto picture = std::make_unique<Sprite>(getCardPathByType(kind_, record_));
    if (picture->empty()) picture->setPicture("cardBg/card_item_default.png");
    setSize(picture->size());
    const std::string quality = record_["sort"].text();
    if (options_.isbox) boxBack = addMiddle(*this, "cardItem/item_face_bg_" + quality + ".png");
    picture->setPosition({size().w / 2, size().h / 2});
    add(std::move(picture));
    if (options_.isbox) box = addMiddle(*this, "cardBg/card_face_bg_" + quality + "_0.png");

    const Value count = record_["count"], num = record_["num"];
    num_ = place(
        *this,
        qvdisplay::newLabel2(
            count.present() ? count.text()
            : num.present() ? "x" + num.text()
                            : ""),
        {size().w - 12, 8}, kByBottomRight);
    fitCount(*num_, *this);
    addTouch();
}

void FaceButton::addUnionLogo() {
    Node* logo = add<UnionLogo>(record_["flag"], record_["logo"]);
    setSize(logo->size());
    const std::string quality = record_["sort"].text();
    if (!options_.isbox) return;
    boxBack = addMiddle(*this, "cardBg/card_face_bg_" + quality + ".png");
    boxBack->setZ(-1);
    box = addMiddle(*this, "cardBg/card_face_bg_" + quality + "_0.png");
}

void FaceButton::addCornerMark() { place<Sprite>(*this, {0, size().h}, kByTopLeft, "home/pa_ico_sp.png"); }

void FaceButton::showRedDotMethod(int count, RedDotOptions options) {
    if (touchBtn) touchBtn->showRedDot(count, options);
}

void FaceButton::setNumMethod(double count) { setCustomNumMethod(count > 0 ? "x" + numberText(count) : ""); }

void FaceButton::setCustomNumMethod(const Value& text, float fontSize) {
    if (badges_) badges_->setNum(text.text(), fontSize);
}

void FaceButton::setNumVisibleMethod(bool visible) {
    if (Label* num = badges_ ? badges_->num() : num_) num->setVisible(visible);
}

void FaceButton::setLevelMethod(const Value& level) {
    if (badges_) badges_->setLevel(level);
}

void FaceButton::setLevelVisibleMethod(bool visible) {
    if (badges_ && badges_->level()) badges_->level()->setVisible(visible);
}

void FaceButton::setVipMethod(const Value& rank) {
    if (badges_) badges_->setVip(rank);
}

void FaceButton::setVipVisibleMethod(bool visible) {
    if (badges_ && badges_->vip()) badges_->vip()->setVisible(visible);
}

void FaceButton::setStarVisibleMethod(bool visible) {
    if (!badges_) return;
    for (Node* star : badges_->stars()) star->setVisible(visible);
}

void FaceButton::setNameVisibleMethod(bool visible) {
    if (name_) name_->setVisible(visible);
}

std::unique_ptr<FaceButton> createFaceButtonWithName(Value record, FaceOptions options) {
    auto face = std::make_unique<FaceButton>(record, std::move(options));
    Label* name =
        face->add(qvdisplay::createNicknameLabel(record["sort"].integer(), record["name"], gameSys::fontSize18));
    name->setAnchor({0.5f, 1});
    name->setPosition({face->size().w / 2, 0});
    fit(*name, face->size().w);
    return face;
}

}  // namespace qv
