#include "app/controller/hero/SkillTab.h"

#include <array>

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/parts/hero/HeroParts.h"
#include "constant/I18N.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/others.h"
#include "engine/Frames.h"
#include "engine/ScrollView.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/face/UnitFigure.h"
#include "kit/list/Column.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kBox{305, 318};
constexpr float kMiddle = kFunctionHalf.w / 2;
// The great attack in the middle, the others around it, clockwise from the upper right.
constexpr std::array<Vec2, 7> kRing{{{0, 0}, {140, 70}, {140, -70}, {0, -150}, {-140, -70}, {-140, 70}, {0, 150}}};
enum Training { kNotYet = 0, kPossible = 1 };
enum Status { kEmptyPlace = 1, kLockedPlace = 2 };  // whose faces bear a title

std::unique_ptr<Node> row(float width, float height) {
    auto made = std::make_unique<Node>();
    made->setSize({width, height});
    return made;
}

std::unique_ptr<FaceButton> smallFace(const Value& record) {
    constexpr float kFace = 50;
    auto face = std::make_unique<FaceButton>(record);
    face->setScale(kFace / face->size().w);
    return face;
}

// The skill of a page, with its name and what it does.
std::unique_ptr<Node> createSkill(const Value& caption, const Value& skill, float width) {
    constexpr float kIcon = 60, kTexts = 122;
    auto info = qvdisplay::newLabel2(skill["info"], fontSize18);
    info->setBox({width - kTexts - 12, 0});
    auto made = row(width, std::max(54.f, 28 + info->size().h));
    const float top = made->size().h;
    place(*made, qvdisplay::newLabel2(caption, fontSize18, darkColor), {8, top - 25}, kByLeft);
    place(*made, smallFace(skill), {kIcon, top}, kByTopLeft);
    fit(*place(*made, qvdisplay::newLabel2(skill["name"], fontSize18, yellowColor), {kTexts, top}, kByTopLeft),
        width - kTexts - 12);
    place(*made, std::move(info), {kTexts, top - 26}, kByTopLeft);
    return made;
}

std::unique_ptr<Node> createGrid(const Value& group, float width) {
    constexpr float kFirst = 60, kStep = 52, kRow = 50;
    constexpr std::size_t kColumns = 4;
    const Value faces = group["list"];
    const std::size_t rows = (faces.size() + kColumns - 1) / kColumns;
    auto made = row(width, kRow * static_cast<float>(std::max<std::size_t>(rows, 1)));
    const float top = made->size().h;
    place(*made, qvdisplay::newLabel2(group["title"], fontSize18, darkColor), {8, top - 25}, kByLeft);
    for (std::size_t i = 0; i < faces.size(); ++i)
        place(
            *made, smallFace(faces.at(i)),
            {kFirst + kStep * static_cast<float>(i % kColumns), top - kRow * static_cast<float>(i / kColumns)},
            kByTopLeft);
    return made;
}

std::unique_ptr<Node> createPage(const Value& page, float width) {
    constexpr float kBetween = 10;
    Column column(width);
    if (page["title"].present()) {
        auto title = qvdisplay::newLabel2(page["title"], fontSize18, yellowColor);
        title->setBox({width * 0.8f, 0}, AlignX::Middle);
        column.add(std::move(title), AlignX::Middle, 4);
        auto line = std::make_unique<Sprite>("home/line0-6.png");
        line->setSize({width * 0.8f, line->size().h});
        line->setOpacity(150);
        column.add(std::move(line), AlignX::Middle, 4);
    }
    if (const Value skill = page["data_1"]; skill["data"].present())
        column.add(createSkill(skill["title"], skill["data"], width), AlignX::Left, kBetween);
    for (const char* group : {"data_3", "data_2"})
        if (page[group]["list"].present()) column.add(createGrid(page[group], width), AlignX::Left, kBetween);
    return column.finish();
}

}  // namespace

void SkillTab::show(const Value& data) {
    addHero();
    newRight();
    if (data.present()) return drawRing(data);
    requestInfo(serverApi::role_skill_train_info, [this](const Value& answer) {
        addPages(answer["skill_list"]);
        drawRing(answer);
    });
}

void SkillTab::heroChanged(const Value&, const Value& details) {
    if (!details["data"].present()) return show({});
    newRight();
    drawRing(details["data"]);
}

void SkillTab::addHero() {
    constexpr float kFigure = 0.45f, kStand = 130, kGround = kBox.h + 26, middle = kHeroHalf.w / 2;
    Node& half = newLeft();
    place(half, createHalf(kHeroHalf), {middle, kHeroHalf.h / 2});
    auto* stand = place<Sprite>(half, {middle, kGround}, kByBottom, "home/table.png");
    stand->setScale(kStand / stand->size().w);
    place<UnitFigure>(half, {middle, kGround + 14}, kByBottom, Unit::Hero, hero_, UnitOptions{.scale = kFigure});
    place<LevelBadge>(half, {middle + 72, kGround + 46}, kByMiddle, hero_["level"]);
    place(half, heroPlate(hero_), {middle, kHeroHalf.h - 36});
    box_ = place(half, qvdisplay::createScale9Back10(kBox), {middle, 15}, kByBottom);
}

// Pages -------------------------------------------------------------------------------------------------------------

void SkillTab::addPages(const Value& pages) {
    pages_ = pages;
    shown_ = 0;
    if (pages.size() == 0) return;
    if (pages.size() > 1) {
        const auto turn = [this](const char* text, bool back) {
            const float x = back ? 60 : kBox.w - 60;
            auto* button = box_->add<qvButton>(
                Vec2{x, kBox.h + 17.5f},
                ButtonOptions{
                    .size = Size{120, 35},
                    .text = I18N(text),
                    .fontsize = fontSize18,
                    .fontcolor = yellowColor,
                    .offset = {back ? 8.f : -8.f, 0},
                    .quick = true,
                    .clickCallback = [this, back] { showPage(back ? shown_ - 1 : shown_ + 1); }});
            auto* arrow = place<Sprite>(*button, {back ? 10.f : 110.f, 17}, kByMiddle, "home/btn_nextpage.png");
            arrow->setScale(0.5f);
            arrow->setFlip(back, false);
            return button;
        };
        next_ = turn("下一星级", false);
        previous_ = turn("上一星级", true);
        previous_->setVisible(false);
    }
    showPage(0);
}

// One button leads on to the last page, then the other back to the first.
void SkillTab::showPage(std::size_t page) {
    shown_ = page;
    if (pages_.size() > 1 && (page == 0 || page + 1 == pages_.size())) {
        next_->setVisible(page == 0);
        previous_->setVisible(page != 0);
    }
    if (page_node_) page_node_.get()->remove();
    auto content = createPage(pages_.at(page), kBox.w);
    if (content->size().h <= 0) return;
    auto* scroll = place<ScrollView>(*box_, {0, 7}, kByBottomLeft, Size{kBox.w, kBox.h - 14});
    scroll->setInnerSize(content->size(), true);
    scroll->inner().add(std::move(content));
    page_node_ = Weak<Node>(scroll);
}

// The ring ----------------------------------------------------------------------------------------------------------

void SkillTab::drawRing(const Value& data) {
    const Value card = data["card_info"], skills = card["skill"];
    place<Sprite>(*right(), {kMiddle, kFunctionHalf.h - 215}, kByMiddle, "home/g_jn.png")->setScale(1.5f);
    if (card["attack_2"].present()) addSkill(card["attack_2"], 0);
    for (std::size_t i = 0; i + 1 < kRing.size() && i < skills.size(); ++i) addSkill(skills.at(i), i + 1);
    addTraining(data);
}

void SkillTab::addSkill(const Value& skill, std::size_t number) {
    const Node* shown =
        place<FaceButton>(*right(), Vec2{kMiddle, kFunctionHalf.h - 215} + kRing[number], kByMiddle, skill);
    if (const int status = skill["status"].integer(); status != kEmptyPlace && status != kLockedPlace)
        fit(*place(
                *right(), qvdisplay::createNicknameLabel(skill["sort"].integer(), skill["name"], fontSize18),
                shown->position() - Vec2{0, 61}),
            110);
    const char* shine = number == 0 || skill["skill_type"].is(1) ? "animation/home/ani_skill.plist"
                        : skill["skill_type"].is(2)              ? "animation/home/ani_skill_purple.plist"
                                                                 : "";
    if (!skill["mark"].is(1) || !shine[0]) return;
    auto* effect = place<Sprite>(*right(), shown->position(), kByMiddle, "");
    effect->setScale(1.2f);
    effect->run(seq(playFrames(shine), removeSelf()));
}

void SkillTab::addTraining(const Value& data) {
    const Value status = data["card_info"]["skill_status"];
    if (!status.present() || status.is(kNotYet)) {
        auto message = qvdisplay::newLabel2(data["msg"], fontSize18, redColor);
        message->setBox({kFunctionHalf.w - 60, 0}, AlignX::Middle);
        place(*right(), std::move(message), {kMiddle, 80});
    } else if (status.is(kPossible)) {
        addPrice("home/ico_xls_1.png", data, serverApi::role_skill_train_info);
        right()->add<qvButton>(
            Vec2{kMiddle, 54},
            ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("修炼"), .clickCallback = [this] {
                              page_.train(hero_, serverApi::do_role_skill_train, Value{{"bid", hero_["bid"]}});
                          }});
    }
}

}  // namespace qv
