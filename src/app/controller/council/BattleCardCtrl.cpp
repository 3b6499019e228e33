#include "app/controller/council/BattleCardCtrl.h"

#include "app/controller/council/PostCard.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/WayHome.h"
#include "app/parts/hero/HeroReplaceCtrl.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kFrame{1136, 640}, kGains{262, 436};
constexpr float kLeft = 18, kTop = 556, kPosts = 296, kBetween = 14;

}  // namespace

BattleCardCtrl::BattleCardCtrl(const Value& data) : PageCtrl("BattleCardCtrl") {
    add(qvdisplay::createFullScreenBitmapByName("home/home_bg.png"));
    frame_ = place<Node>(*this, {size().w / 2, size().h / 2}, kByMiddle);
    frame_->setSize(kFrame);
    addPageTitle(*this, I18N("内政议会"));
    addWayHome(*this);
    createView(data);
}

void BattleCardCtrl::askAnew() {
    ask(serverApi::master_parliament_index, {}, [this](const Value& data) { createView(data); });
}

void BattleCardCtrl::createView(const Value& data) {
    if (content_) content_->remove();
    content_ = frame_->add<Node>();
    addGains(data);
    for (const Value& post : data["member_data"].rows()) {
        const int position = post["position"].integer();
        if (position < 1 || position > 6) continue;
        const auto column = static_cast<float>((position - 1) % 3), row = static_cast<float>((position - 1) / 3);
        place<PostCard>(
            *content_, {kPosts + column * (PostCard::kSize.w + kBetween), kTop - row * (PostCard::kSize.h + kBetween)},
            kByTopLeft, post, [this, post] { chooseHero(post); });
    }
    place(
        *content_, qvdisplay::onBand(qvdisplay::newLabel2(data["msg2"], fontSize18, yellowColor)), {kFrame.w / 2, 44});
}

void BattleCardCtrl::addGains(const Value& data) {
    constexpr float kRow = 30, kEdge = 18;
    Node* panel = place(*content_, qvdisplay::createScale9Back10(kGains), {kLeft, kTop}, kByTopLeft);
    place(*panel, qvdisplay::newLabel2(I18N("增益"), fontSize22, yellowColor2), {kGains.w / 2, kGains.h - 32});
    const Value gains = data["info"];
    if (!gains.present())
        place(*panel, qvdisplay::newLabel2(data["msg1"], fontSize18, darkColor), {kGains.w / 2, kGains.h / 2});
    const auto fill = [gains](Node& cell, std::size_t row) {
        const Value gain = gains.at(row);
        const Node* value = place(
            cell, qvdisplay::newLabel2(gain["content"], fontSize18, darkColor), {kGains.w - kEdge, kRow / 2}, kByRight);
        fit(*place(cell, qvdisplay::newLabel2(gain["title"], fontSize18, darkColor), {kEdge, kRow / 2}, kByLeft),
            kGains.w - 2 * kEdge - 8 - value->size().w);
    };
    place<List>(*panel, {0, 12}, kByBottomLeft, Size{kGains.w, kGains.h - 69}, Rows{.height = kRow, .fill = fill})
        ->show(gains.size());
}

void BattleCardCtrl::chooseHero(const Value& post) {
    const auto appointed = [this](const Value& data) { createView(data); };
    gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(HeroReplaceOptions{
        .title = I18N("选择英雄"),
        .classTabs = false,
        .api = std::string(serverApi::master_appoint_hero),
        .parm = Value{{"pid", post["position"]}},
        .asker = this,
        .appointed = appointed}));
}

}  // namespace qv
