#include "app/controller/forge/SplitRebornCtrl.h"

#include "app/controller/forge/SplitView.h"
#include "app/parts/WayHome.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "kit/Backs.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/qvTab.h"

namespace qv {

namespace {

constexpr SplitMode kModes[] = {
    {"英雄分解", faceKind::kHero, false, "『请先选择要分解的英雄』"},
    {"装备分解", faceKind::kEquip, false, "『请先选择要分解的装备』"},
    {"英雄重生", faceKind::kHero, true, "『请先选择要重生的英雄』"},
    {"装备重生", faceKind::kEquip, true, "『请先选择要重生的装备』"}};

}  // namespace

SplitRebornCtrl::SplitRebornCtrl() : PageCtrl("SplitRebornCtrl") {
    constexpr float kBar = 76;
    const float width = size().w;
    add(qvdisplay::createFullScreenBitmapByName("home/zb_bg.png", qvdisplay::Cover::Bottom));
    addWayHome(*this);
    guildbackBtn->setZ(10);
    Node* bar = place(*this, qvdisplay::createScale9Back2({width + 20, kBar}), {width / 2, kBar / 2 - 8});
    bar->setZ(5);
    std::vector<std::string> names;
    for (const SplitMode& mode : kModes) names.push_back(I18N(mode.title));
    place<qvTab>(
        *bar, {bar->size().w / 2, kBar / 2 + 4}, kByMiddle,
        TabOptions{
            .textArray = names,
            .callback = [this](int tab, bool) { show(tab); },
            .direction = TabDirection::Row,
            .spaceX = 12,
            .normalPath = "home/btn_bz_0.png",
            .selectPath = "home/btn_bz_1.png"});
}

void SplitRebornCtrl::show(int tab) {
    tab_ = tab;
    if (view_) view_.get()->remove();
    view_ = Weak(add<SplitView>(kModes[tab - 1]));
}

}  // namespace qv
