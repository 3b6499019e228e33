#include "app/parts/hero/HeroChoiceView.h"

#include <algorithm>

#include "app/parts/hero/SkillFaces.h"
#include "constant/I18N.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TextRows.h"

namespace qv {

namespace {

constexpr Size kView{274, 480};
constexpr float kMiddle = kView.w / 2, kConfirm = 34;
constexpr float kSkills = 96, kSkillsHeight = 56;
constexpr float kArmyTypes = 150;
constexpr const char* kArmyTypeNames[] = {"默认选择", "低级优先"};

float armyTypeX(int type) { return type == 1 ? 28.0f : 158.0f; }

}  // namespace

int purposeOf(const Value& hero) { return hero["func"].integer(kToMarch); }

HeroChoiceView::HeroChoiceView(const Value& hero, HeroChoiceOptions options)
    : hero_(hero), options_(std::move(options)) {
    setSize(kView);
    const int purpose = purposeOf(hero);
    if (purpose < kForPost || purpose > kToMarch) return;
    addHead();
    addAttributes(purpose == kAsMaterial ? 70 : purpose == kToLead ? 190 : 134);
    if (purpose != kAsMaterial) addSkills();
    if (purpose == kToLead) addArmyTypes();
    addConfirm();
}

void HeroChoiceView::addHead() {
    constexpr float kFace = 54, kText = 112;
    constexpr int kGreen = 1;  // as a quality
    place<FaceButton>(*this, {kFace, kView.h - kFace}, kByMiddle, hero_, FaceOptions{.noTips = true});
    fit(*place(
            *this, qvdisplay::createNicknameLabel(kGreen, hero_["name"], gameSys::fontSize20), {kText, kView.h - 34},
            kByLeft),
        kView.w - kText);
    const Node* level = place(
        *this, qvdisplay::newLabel2(I18N("等级"), gameSys::fontSize18, gameSys::darkColor), {kText, kView.h - 68},
        kByLeft);
    place(
        *this, qvdisplay::newLabel2(hero_["level"].text() + "/" + hero_["level_max"].text(), gameSys::fontSize18),
        {kText + level->size().w + 10, kView.h - 68}, kByLeft);
    if (options_.marchTime.empty()) return;
    Node* clock = place<Sprite>(*this, {kText, kView.h - 96}, kByLeft, "home/icon_time.png");
    place(
        *this, qvdisplay::newLabel2(options_.marchTime, gameSys::fontSize18),
        {kText + clock->size().w + 8, kView.h - 96}, kByLeft);
}

void HeroChoiceView::addAttributes(float bottom) {
    const Size box{kView.w, kView.h - 112 - bottom}, inside{box.w - 16, box.h - 12};
    Node* back = place(*this, qvdisplay::createScale9Back2(box), {kMiddle, bottom}, kByBottom);
    const bool tight = purposeOf(hero_) == kToLead;  // all seven are to be seen
    const float size = tight ? gameSys::fontSize16 : gameSys::fontSize18;
    auto rows = std::make_unique<TextRows>(
        hero_["base_info"], inside.w,
        TextRowsLook{
            .udPadding = tight ? 1.0f : 6.0f,
            .fontSize = size,
            .titleColor = gameSys::darkColor,
            .contentColor = gameSys::whiteColor,
            .titleOutline = 2,
            .contentOutline = 2,
            .contentAlignment = AlignX::Right});
    auto* scroll = place<ScrollView>(*back, {box.w / 2, box.h / 2}, kByMiddle, inside);
    scroll->setBounces(false);
    const float height = std::max(rows->size().h, inside.h);
    scroll->setInnerSize({inside.w, height}, true);
    place(scroll->inner(), std::move(rows), {0, height}, kByTopLeft);
}

void HeroChoiceView::addSkills() {
    constexpr float kPlaces = 6;
    const float bottom = kSkills - kSkillsHeight / 2;
    addSkillFaces(
        *place(*this, qvdisplay::createScale9Back2({kView.w, kSkillsHeight}), {kMiddle, bottom}, kByBottom), hero_,
        kView.w / kPlaces - 5, purposeOf(hero_) == kForPost);
}

void HeroChoiceView::addArmyTypes() {
    place(
        *this, qvdisplay::newLabel2(I18N("带兵设置"), gameSys::fontSize18, gameSys::yellowColor), {4, kArmyTypes + 26},
        kByLeft);
    for (const int type : {1, 2}) {
        const float x = armyTypeX(type);
        const auto choose = [this, type] {
            if (type == options_.armyType) return;
            options_.armyType = type;
            options_.armyTypeChosen(type);
            showArmyType();
        };
        add<qvButton>(Vec2{x + 45, kArmyTypes - 2}, ButtonOptions{.size = Size{126, 34}, .clickCallback = choose});
        place(*this, qvdisplay::createScale9Back2({26, 26}), {x, kArmyTypes - 2});
        place(
            *this, qvdisplay::newLabel2(I18N(kArmyTypeNames[type - 1]), gameSys::fontSize18), {x + 20, kArmyTypes - 2},
            kByLeft);
    }
    tick_ = place<Sprite>(*this, {}, kByMiddle, "home/checked.png");
    tick_->setScale(0.6f);
    showArmyType();
}

void HeroChoiceView::showArmyType() { tick_->setPosition({armyTypeX(options_.armyType), kArmyTypes - 2}); }

void HeroChoiceView::addConfirm() {
    const int purpose = purposeOf(hero_);
    const Value button = hero_["button"];
    if (purpose >= kToLead && hero_["selectState"].present()) {
        place(*this, qvdisplay::newLabel2(I18N("已上阵"), gameSys::fontSize24, gameSys::redColor), {kMiddle, kConfirm});
        return;
    }
    const bool asPost = purpose == kForPost;
    confirm_ = add<qvButton>(
        Vec2{kMiddle, kConfirm}, ButtonOptions{
                                     .look = asPost && button["type"].num() == 1 ? Look::Quiet : Look::Main,
                                     .text = asPost                   ? button["name"].text()
                                             : purpose == kAsMaterial ? I18N("确 定")
                                             : purpose == kToLead     ? I18N("上 阵")
                                                                      : options_.buttonTitle,
                                     .clickCallback = options_.confirmed});
}

}  // namespace qv
