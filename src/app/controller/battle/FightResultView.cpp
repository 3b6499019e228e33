#include "app/controller/battle/FightResultView.h"

#include <algorithm>

#include "app/message/award/AwardParts.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/sound/qvSoundManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kHeight = 455, kTitle = 400, kStars = 306;
constexpr Size kFrame{580, 255};

std::unique_ptr<Node> createFrame() {
    return qvdisplay::scale9BgCustom("home/pa_btframe_1.png", {0, 0, 236, 44}, {30, 10, 176, 24}, kFrame);
}

}  // namespace

FightResultView::FightResultView(const Value& data, bool swept, std::function<void()> risen)
    : data_(data), risen_(std::move(risen)) {
    const bool won = data["result"]["win"].is(1) || swept;
    setSize({Stage::get().view().w, kHeight});
    gqvSoundManager().pauseMusic();
    if (!won) gqvSoundManager().stopMusic();
    gqvSoundManager().playEffect(won ? qvSoundManager::kEFFECT_VICTORY : qvSoundManager::kEFFECT_FAILURE);

    const bool starless = swept || data["result"]["star"].num() < 1;
    addTitle(won, swept, won && starless ? 20 : 0);
    addStars(won);
    won ? addWon(starless ? 20 : 0) : addLost();
}

void FightResultView::addTitle(bool won, bool swept, float lower) {
    const Vec2 at{size().w / 2, kTitle - lower};
    auto* behind = add<Node>();
    place(*behind, turningLight(), at);
    place<Sprite>(*behind, at, kByRight, "fight/title_bg.png");
    place<Sprite>(*behind, at, kByRight, "fight/title_bg.png")->setScale(-1, 1);
    if (!won) qvdisplay::darkNode(*behind);
    const Vec2 title{at.x, at.y + (lower > 0 ? -2.f : 13.f)};  // within the ribbon either way
    place<Sprite>(*this, title, kByMiddle, swept ? "fight/sd_text.png" : won ? "fight/t_win.png" : "fight/t_lose.png");
}

// Earned stars fall onto their places one after another.
void FightResultView::addStars(bool won) {
    constexpr float kApart = 80, kFall = 80;
    const Value result = data_["result"];
    const int places = std::clamp(result["t_star"].integer(), 0, 10);
    const int earned = won ? std::clamp(result["star"].integer(), 0, places) : 0;
    for (int i = 0; i < places; ++i) {
        const Vec2 at{size().w / 2 + kApart * static_cast<float>(i - 1), kStars};
        place<Sprite>(*this, at, kByMiddle, "home/star_2.png");
        if (i >= earned) continue;
        auto* star = place<Sprite>(*this, at + Vec2{0, kFall}, kByMiddle, "home/star_3.png");
        star->setScale(3);
        star->setVisible(false);
        star->run(
            seq(wait(i * 0.2),
                together(
                    scaleTo(1, 0.15, ease::backIn), moveBy({0, -kFall}, 0.15, ease::backIn), seq(wait(0.03), show()))));
    }
}

void FightResultView::addWon(float higher) {
    constexpr float kLevel = 60;
    Node* frame = place(*this, createFrame(), {size().w / 2, higher}, kByBottom);
    frame->onTouch({.began = [frame](const Touch& touch) {  // whoever looks at the spoils closes nothing
        return frame->screenBox().contains(touch.at);
    }});
    addLevel(*frame, kFrame.h - kLevel / 2);
    if (data_["stage_type"].is(gameSys::kFIGHT_ARENA)) return addArenaAwards(*frame, kFrame.h - kLevel, 0);
    if (const Value gold = data_["result"]["v_money1"]; gold.present()) {
        const float y = kFrame.h - 66;
        auto* label = place(*frame, qvdisplay::newLabel2(I18N("获得金币"), gameSys::fontSize18), {50, y}, kByLeft);
        auto* coin =
            place<Sprite>(*frame, {label->box().x + label->size().w + 28, y}, kByMiddle, "home/ico_money_1.png");
        coin->setScale(0.7f);
        place(
            *frame, qvdisplay::newLabel2(gold, gameSys::fontSize18, gameSys::yellowColor), {coin->position().x + 26, y},
            kByLeft);
    }
    addAwards(*frame);
}

// The bar fills with what was earned; on the way to a new level it runs full once and begins anew.
void FightResultView::addLevel(Node& frame, float y) {
    const Value result = data_["result"];
    const bool rises = LEVEL_UP["data"].present();
    const int level = USER_DATA["v_level"].integer(1);
    const double begin = std::clamp(result["exp_begin"].num(), 0.0, 100.0);
    const double end = std::clamp(result["exp_end"].num(), 0.0, 100.0);

    auto* title = place(frame, qvdisplay::newLabel2(I18N("等级"), gameSys::fontSize18), {50, y}, kByLeft);
    auto* number = place(
        frame, qvdisplay::newLabel2(rises ? level - 1 : level, gameSys::fontSize18, gameSys::yellowColor),
        {title->box().x + title->size().w + 8, y}, kByLeft);
    auto* bar = place<Progress>(
        frame, {kFrame.w / 2, y}, kByMiddle, "home/upgrade_bg_0.png", "home/upgrade_bg_1.png",
        static_cast<float>(begin));
    place(
        frame, qvdisplay::newLabel2("+" + result["add_exp"].text("0"), gameSys::fontSize18, gameSys::yellowColor),
        {bar->box().x + bar->size().w + 12, y}, kByLeft);

    const auto fill = [bar](double from, double to) {
        bar->progressToActionMethod(std::max(to - from, 0.0) / 100, static_cast<float>(to));
    };
    if (!rises) return fill(begin, end);
    bar->progressToActionMethod((100 - begin) / 100, 100, [this, bar, number, level, end, fill] {
        number->setText(std::to_string(level));
        bar->setPercent(0);
        fill(0, end);
        risen_();
    });
}

void FightResultView::addAwards(Node& frame) {
    constexpr Size kView{545, 135};
    constexpr float kMargin = 50, kFace = 85, kColumn = 90, kRow = 118, kBetweenRows = 8;
    constexpr std::size_t kColumns = 5;
    const Value awards = data_["award"];
    const std::size_t rows = (awards.size() + kColumns - 1) / kColumns;
    const float height = std::max(static_cast<float>(rows) * kRow - kBetweenRows, kView.h);
    auto* scroll = place<ScrollView>(frame, {kFrame.w / 2, 12}, kByBottom, kView);
    for (std::size_t i = 0; i < awards.size(); ++i) {
        const Vec2 top{
            kMargin + static_cast<float>(i % kColumns) * kColumn + kFace / 2,
            height - static_cast<float>(i / kColumns) * kRow};
        FaceButton* face =
            place(scroll->inner(), createFaceButtonWithName(awards.at(i), {.boxNode = scroll}), top, kByTop);
        face->setScale(kFace / face->size().w);
    }
    scroll->setInnerSize({kView.w, height}, true);
}

void FightResultView::addArenaAwards(Node& frame, float top, float gap) {
    constexpr float kFace = 50;
    const float row = kFace + gap, height = std::max(row * static_cast<float>(data_["award"].size()), top);
    auto* scroll = place<ScrollView>(frame, {0, top}, kByTopLeft, Size{kFrame.w, top});
    scroll->setInnerSize({kFrame.w, height}, true);
    float middle = height - kFace / 2;
    for (const Value& award : data_["award"].rows()) {
        if (award["type"].present()) {
            auto face = std::make_unique<FaceButton>(award, FaceOptions{.noTips = true, .noBox = true});
            face->setNumVisibleMethod(false);
            face->setScale(kFace / face->size().w);
            place(scroll->inner(), std::move(face), {180, middle});
        } else {  // no thing: the score, with the cup that it has in the arena
            place<Sprite>(scroll->inner(), {180, middle}, kByMiddle, "home/num_f_3.png");
        }
        const Node* name =
            place(scroll->inner(), qvdisplay::newLabel2(award["name"], gameSys::fontSize18), {215, middle}, kByLeft);
        auto number = qvdisplay::newLabel2(award["num"], gameSys::fontSize18);
        const float end = name->box().x + name->size().w + 12 + number->size().w;  // long ones reach further
        place(scroll->inner(), std::move(number), {std::max(end, kFrame.w - 180), middle}, kByRight);
        middle -= row;
    }
}

void FightResultView::addLost() {
    Node* frame = place(*this, createFrame(), {size().w / 2, 0}, kByBottom);
    const bool arena = data_["stage_type"].is(gameSys::kFIGHT_ARENA);
    auto words = qvdisplay::newLabel2(
        I18N(
            arena ? "挑战失败，请再接再厉吧~"
                  : "合理的排兵布阵可以以弱胜强，首领大人也可以通过以下方法大幅提升战斗力哦，再接再厉吧~"),
        gameSys::fontSize18);
    words->setBox({420, 65}, arena ? AlignX::Middle : AlignX::Left);
    place(*frame, std::move(words), {kFrame.w / 2, kFrame.h - 24}, kByTop);
    if (arena) return addArenaAwards(*frame, kFrame.h - 80, 10);

    struct Way {
        const char *name, *picture, *scene;
        Value argument;
    };
    const Way ways[] = {
        {"英雄强化", "home/home_btn_36.png", "HomeScene", 3},
        {"排兵布阵", "home/home_btn_37.png", "LineupScene", 1},
        {"士兵招募", "home/home_btn_32.png", "RecruitArmyScene", {}},
        {"科技研究", "home/home_btn_31.png", "ResearchScene", {}}};
    float x = kFrame.w / 2 - 180;
    for (const Way& way : ways) {
        frame->add<qvButton>(Vec2{x, 105}, ButtonOptions{.normalPath = way.picture, .clickCallback = [way] {
                                                             gqvSceneManager().replaceSceneWithName(
                                                                 way.scene, way.argument);
                                                         }});
        place(*frame, qvdisplay::newLabel2(I18N(way.name), gameSys::fontSize18), {x, 38});
        x += 120;
    }
}

}  // namespace qv
