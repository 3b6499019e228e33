#include "app/controller/altar/RecruitHeroPreviewCtrl.h"

#include <algorithm>

#include "app/message/qvTipManager.h"
#include "constant/I18N.h"
#include "constant/serverApi/recruit.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kBoard{800, 500}, kList{770, 350};

}  // namespace

RecruitHeroPreviewCtrl::RecruitHeroPreviewCtrl()
    : PopCtrl("RecruitHeroPreviewCtrl", {.size = kBoard}),
      board_(setBackGroundType(2, {.title = I18N("招募预览")}).content) {
    ask(serverApi::recruit_preview, {}, [this](const Value& data) {
        data_ = data;
        if (data_["curr_cards"].present() && data_["next_cards"].present()) {
            now_ = addSwitch(Level::Now);
            next_ = addSwitch(Level::Next);
        }
        show(Level::Now);
        addHead();
    });
}

void RecruitHeroPreviewCtrl::addHead() {
    constexpr float kTexts = 120, kUpper = kBoard.h - 26, kLower = kBoard.h - 56;
    place<Sprite>(*board_, {62, kBoard.h - 42}, kByMiddle, "home/icon_jt.png")->setScale(0.85f);
    const auto text = [this](const Value& words, Vec2 at, Colour colour) {
        return place(*board_, qvdisplay::newLabel2(words, gameSys::fontSize18, colour), at, kByLeft);
    };
    const float level = kTexts + text(I18N("祭坛等级"), {kTexts, kUpper}, gameSys::whiteColor)->size().w + 10;
    const float info = level + text("LV" + data_["level"].text(), {level, kUpper}, gameSys::yellowColor)->size().w + 30;
    fit(*text(data_["msg"], {kTexts, kLower}, gameSys::darkColor), kBoard.w - kTexts - 20);
    board_->add<qvButton>(
        Vec2{info, kUpper},
        ButtonOptions{.normalPath = "home/btn_info.png", .scale = 0.8f, .clickCallback = [this](qvButton& button) {
                          askToShow(*this, serverApi::recruit_recruit_tips, {}, [&button](const Value& data) {
                              gqvTipManager().showTips(button, data, qvTipManager::kRecruitLevelTips);
                          });
                      }});
}

// Shown while the other list is.
qvButton* RecruitHeroPreviewCtrl::addSwitch(Level level) {
    constexpr Size kSwitch{120, 40};
    const bool now = level == Level::Now;
    auto* button = board_->add<qvButton>(
        Vec2{now ? 85 : kBoard.w - 85, 34},
        ButtonOptions{.size = kSwitch, .clickCallback = [this, level] { show(level); }});
    auto* arrow =
        place<Sprite>(*button, {now ? 14 : kSwitch.w - 14, kSwitch.h / 2}, kByMiddle, "home/btn_nextpage.png");
    arrow->setScale(0.7f);
    arrow->setFlip(now, false);
    place(
        *button, qvdisplay::newLabel2(I18N(now ? "当前等级" : "下一等级"), gameSys::fontSize18, gameSys::darkColor),
        {kSwitch.w / 2 + (now ? 8 : -8), kSwitch.h / 2});
    return button;
}

void RecruitHeroPreviewCtrl::show(Level level) {
    const bool now = level == Level::Now;
    if (now_) {
        now_->setVisible(!now);
        next_->setVisible(now);
    }
    if (heroes_) heroes_->remove();
    heroes_ = nullptr;
    if (const Value heroes = data_[now ? "curr_cards" : "next_cards"]; heroes.present())
        addHeroes(now ? "当前祭坛可刷出的英雄" : "下一等级祭坛可刷出的英雄", heroes);
}

void RecruitHeroPreviewCtrl::addHeroes(const char* title, const Value& heroes) {
    constexpr std::size_t kInRow = 7;
    constexpr float kTitle = 60, kRow = 135, kFirst = 61, kStep = 108;
    constexpr Size kView{kList.w + gameSys::offset, kList.h + gameSys::offset};
    heroes_ = place(*board_, qvdisplay::createScale9Back2(kList), {kBoard.w / 2, 65}, kByBottom);
    auto* scroll = place<ScrollView>(*heroes_, {kList.w / 2, kList.h / 2}, kByMiddle, kView);
    const std::size_t rows = (heroes.size() + kInRow - 1) / kInRow;
    const float height = std::max(kView.h, kTitle + kRow * static_cast<float>(rows));
    scroll->setInnerSize({kView.w, height}, true);
    Node& inner = scroll->inner();

    const Node* heading =
        place(inner, qvdisplay::newLabel2(I18N(title), gameSys::fontSize18), {kView.w / 2, height - 30});
    for (const int side : {-1, 1}) {
        const float x = kView.w / 2 + static_cast<float>(side) * (heading->size().w / 2 + 75);
        place<Sprite>(inner, {x, height - 30}, kByMiddle, "home/di_line.png")->setFlip(side < 0, false);
    }
    for (std::size_t i = 0; i < heroes.size(); ++i) {
        const Value hero = heroes.at(i);
        const Vec2 top{
            kFirst + kStep * static_cast<float>(i % kInRow), height - kTitle - kRow * static_cast<float>(i / kInRow)};
        const auto about = [this](FaceButton& face, const Value& shown) {
            askToShow(
                *this, serverApi::recruit_hero_tips, {{"cid", shown["cid"]}},
                [face = Weak<Node>(&face)](const Value& data) {
                    if (face) gqvTipManager().showTips(*face.get(), data, qvTipManager::kHeroSkillTips);
                });
        };
        auto* face = place<FaceButton>(
            inner, top, kByTop, hero, FaceOptions{.callback = about, .noTips = true, .boxNode = scroll});
        fit(*place(
                inner, qvdisplay::createNicknameLabel(hero["sort"].integer(), hero["name"], gameSys::fontSize18),
                top - Vec2{0, face->size().h + 3}, kByTop),
            kStep - 4);
    }
}

}  // namespace qv
