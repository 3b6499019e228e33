#include "app/parts/HeroInfoView.h"

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kPanel{375, 110};
constexpr Vec2 kPortrait{56, 55};  // its middle
constexpr float kTexts = 116;      // left edge of name and bar

}  // namespace

HeroInfoView::HeroInfoView(Where where) : where_(where) {
    setSize(Stage::get().view());
    panel_ = add<qvButton>(
        Vec2{kPanel.w / 2, size().h - kPanel.h / 2},
        ButtonOptions{.size = kPanel, .isScale = false, .clickCallback = [] { pushScreen("UserInfoCtrl"); }});
    addParts();
    if (where == Where::City && hasScreen("HomeQueueCtrl")) adopt(makeScreen("HomeQueueCtrl"));
    refresh();
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { refresh(); });
}

void HeroInfoView::addParts() {
    const auto left = [this](auto part, Vec2 at) {
        auto* added = place(*panel_, std::move(part), at, kByLeft);
        return added;
    };
    left(std::make_unique<Sprite>("home/lord_bar.png"), {8, kPortrait.y});
    auto* ring = place<Sprite>(*panel_, kPortrait, kByMiddle, "home/lord_ring.png");
    ring->setZ(2);

    const Value face = USER_DATA["face"];
    name_ = left(qvdisplay::createNicknameLabel(face["sort"].integer(), "", 20), {kTexts, 78});
    vip_ = left(std::make_unique<Sprite>(), {kTexts, 80});
    bar_ = place<Progress>(*panel_, {kTexts, 57}, kByLeft, "home/load_exp_0.png", "home/load_exp_2.png");
    experience_ = place(*bar_, qvdisplay::newLabel2("", gameSys::fontSize14), {bar_->size().w / 2, bar_->size().h / 2});
    auto* sign = left(
        std::make_unique<Sprite>(where_ == Where::City ? "home/ico_zhan_0.png" : "world/ico_xd_0.png"), {kTexts, 33});
    sign->setScale(0.65f);
    value_ = left(qvdisplay::newLabel2("", gameSys::fontSize20, gameSys::yellowColor2), {kTexts + 32, 33});

    level_ = place<LevelBadge>(*panel_, kPortrait + Vec2{36, -36}, kByMiddle);
    level_->setScale(0.8f);
    level_->setZ(3);
    redDot_ = place<Sprite>(*panel_, {kPortrait.x + 50, kPortrait.y - 7}, kByMiddle, "home/pa_redpoint.png");
    redDot_->setZ(3);
}

void HeroInfoView::refresh() {
    const Value face = USER_DATA["face"];
    if (portrait_) portrait_->remove();
    auto portrait = std::make_unique<FaceButton>(
        face, FaceOptions{.noTips = true, .noBox = true, .circle = true, .touchStatus = false});
    portrait->setLevelVisibleMethod(false);
    portrait->setVipVisibleMethod(false);
    portrait->setAnchor({0.5f, 0.5f});
    portrait->setPosition(kPortrait);
    portrait->setZ(1);
    portrait_ = panel_->add(std::move(portrait));

    redDot_->setVisible(remindCount(gameSys::kREDDOT_SENIOR_EQUIP) > 0);
    level_->setLevel(USER_DATA["v_level"]);
    name_->setText(USER_DATA["nickname"].text());
    vip_->setPicture("icon/ico_vip" + face["vip"].text("0") + ".png");
    vip_->setPosition({kTexts + name_->size().w + 8, vip_->position().y});
    bar_->setPercent(static_cast<float>(USER_DATA["i_exp"].num()));
    experience_->setText(USER_DATA["this_exp"].text("0") + "/" + USER_DATA["total_exp"].text("0"));
    value_->setText(where_ == Where::City ? USER_DATA["t_atk"].text() : USER_DATA["ap2"]["value"].text("0"));
}

}  // namespace qv
