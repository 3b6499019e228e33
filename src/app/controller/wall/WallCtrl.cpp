#include "app/controller/wall/WallCtrl.h"

#include "app/economy/qvGlobalManager.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/RedDots.h"
#include "app/parts/WayHome.h"
#include "app/parts/hero/HeroReplaceCtrl.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi.h"
#include "engine/Sprite.h"
#include "kit/AniSprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kFrame{1136, 640};  // of what stands on the painted wall, in the middle of every screen
constexpr float kGround = 118, kFirstPost = 238, kBetweenPosts = 220;

}  // namespace

WallCtrl::WallCtrl(const Value& wall) : PageCtrl("WallCtrl") {
    add(qvdisplay::createFullScreenBitmapByName("home/cq_bg.png"));
    frame_ = place<Node>(*this, {size().w / 2, size().h / 2}, kByMiddle);
    frame_->setSize(kFrame);
    addFire();
    addPageTitle(*this, I18N("城 墙"));
    addButtons();
    addStrength();
    createView(wall);
    showStrength(USER_DATA["wall_defence"]);
    scope().on(eventSys::NAME_WALL_DEFENCE, [this](const Value& defence) { showStrength(defence); });
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { showStrength(USER_DATA["wall_defence"]); });
}

// On the battlements and before the gate, for as long as the wall is damaged.
void WallCtrl::addFire() {
    struct Fire {
        Vec2 foot;
        float scale;
    };
    constexpr Fire kFires[] = {{{300, 268}, 0.9f}, {{372, 262}, 0.7f}, {{520, 300}, 0.8f}, {{610, 300}, 0.9f},
                               {{765, 262}, 0.8f}, {{842, 268}, 1},    {{180, 250}, 0.7f}, {{958, 250}, 0.7f}};
    Node* fires = frame_->add<Node>();
    for (const Fire& fire : kFires)
        place(*fires, newAniSprite("animation/home/ani_wall.plist", {.frameTime = 0.1, .opacity = 255}), fire.foot,
              kByBottom)
            ->setScale(fire.scale);
    everySecond(*frame_, [fires] { fires->setVisible(!gqvGlobalManager().isWallDefenceFull()); });
}

void WallCtrl::addButtons() {
    addWayHome(*this);
    auto* help = add<qvButton>(Vec2{size().w - 145, size().h - 45},
                               ButtonOptions{.normalPath = "fight/btn_tj.png",
                                             .text = I18N("援军详情"),
                                             .fontsize = fontSize16,
                                             .offset = {0, -32},
                                             .clickCallback = [] {
                                                 if (USER_DATA["gid"].num() > 0)
                                                     pushScreen("WallPopCtrl");
                                                 else
                                                     gqvAlertManager().createAlertView1(I18N("加入公会开启援军功能"));
                                             }});
    bindRedDots(scope(), {{help, kREDDOT_WALL_HELP, {.offset = {-14, -14}}}});
}

void WallCtrl::addStrength() {
    constexpr float kHeight = 45;
    bar_ = place<Progress>(*this, {size().w / 2, kHeight}, kByMiddle, "home/cq_load_0.png", "home/cq_load_1.png");
    const Size bar = bar_->size();
    const float middle = bar.h / 2;
    place(*bar_, qvdisplay::newLabel2(I18N("耐久"), fontSize24), {44, middle}, kByLeft);
    strength_ = place(*bar_, qvdisplay::newLabel2("", fontSize24), {bar.w / 2 + 30, middle});
    auto* badge = place<Sprite>(*bar_, {4, middle}, kByMiddle, "home/pa_lv_bg.png");
    badge->setScale(1.5f);
    level_ = place(*bar_, qvdisplay::newLabel2("", fontSize18), {4, middle});
    putOut_ = add<qvButton>(Vec2{size().w - (size().w - bar.w) / 4, kHeight},
                            ButtonOptions{.text = I18N("灭火"), .clickCallback = [this] {
                                              sendRequest(serverApi::master_put_out_fire, {{"from", 1}});
                                          }});
    putOut_->showRedDot(0, {.scale = 0.75f});
}

void WallCtrl::showStrength(const Value& defence) {
    const double value = defence["value"].num(), most = defence["max"].num();
    const bool whole = most <= value;
    bar_->setPercent(percent(value, most));
    strength_->setText(defence["value"].text("0") + "/" + defence["max"].text("0"));
    putOut_->setDarkEnabled(whole);
    putOut_->updateRedDot(whole ? 0 : 1);
}

void WallCtrl::createView(const Value& wall) {
    if (view_) view_->remove();
    view_ = frame_->add<Node>();
    level_->setText(wall["wall_lev"].text());
    addGains(wall);
    const char* const notes[] = {"选择守城英雄,协助防御领地", "城防战时,守城英雄会提升相应兵种类型的战力。",
                                 "对应统领位置只能上阵该类型的英雄"};
    place(*view_, qvdisplay::createScale9Back2({420, 76}), {kFrame.w / 2, kFrame.h - 92});
    float y = kFrame.h - 71;
    for (const char* note : notes) {
        place(*view_, qvdisplay::newLabel2(I18N(note), fontSize16, note == notes[0] ? yellowColor : whiteColor),
              {kFrame.w / 2, y});
        y -= 21;
    }
    constexpr float kTowers[] = {176, 461, 675, 960};
    std::size_t i = 0;
    for (const Value& post : wall["member_data"].rows()) addPost(post, {kTowers[i++ % 4], 195});
}

void WallCtrl::addGains(const Value& wall) {
    constexpr float kWidth = 235, kHead = 50, kRow = 25, kEdge = 16;
    const Value gains = wall["info"];
    const float height = kHead + 14 + kRow * static_cast<float>(std::max<std::size_t>(2, gains.size()));
    Node* panel = place(*view_, qvdisplay::createScale9Back10({kWidth, height}), {16, kFrame.h - 12}, kByTopLeft);
    place(*panel, qvdisplay::newLabel2(I18N("增益"), fontSize18, yellowColor2), {kWidth / 2, height - 26});
    if (!gains.present())
        place(*panel, qvdisplay::newLabel2(wall["msg1"], fontSize18, darkColor),
              {kWidth / 2, (height - kHead + 14) / 2});
    float y = height - kHead - kRow / 2;
    for (const Value& gain : gains.rows()) {
        place(*panel, qvdisplay::newLabel2(gain["title"], fontSize18, darkColor), {kEdge, y}, kByLeft);
        place(*panel, qvdisplay::newLabel2(gain["content"], fontSize18), {kWidth - kEdge, y}, kByRight);
        y -= kRow;
    }
}

// Who stands there, or a free place for such a hero.
void WallCtrl::addPost(const Value& post, Vec2 at) {
    constexpr float kLocked = 2;
    const Value office = post["groove"];
    place(*view_, qvdisplay::createScale9Back10({136, 168}), at - Vec2{0, 12});
    auto* plate = place<Sprite>(*view_, at - Vec2{0, 72}, kByMiddle, "home/pa_btframe_1.png");
    plate->setSize({128, 30});
    place<Sprite>(*plate, {16, 15}, kByMiddle, "cardBg/arm_" + office["role_type"].text() + ".png")->setScale(0.8f);
    place(*plate, qvdisplay::newLabel2(office["name"], fontSize18, yellowColor), {72, 15});
    if (post["reach"].is(kLocked)) {
        place<Sprite>(*view_, at + Vec2{0, 22}, kByMiddle, "home/lock.png");
        place(*view_, qvdisplay::newLabel2(post["need_level"], fontSize16, redColor), at - Vec2{0, 18});
        return;
    }
    if (post["type"].present() && post["ico"].present()) {
        auto face = std::make_unique<FaceButton>(
            post, FaceOptions{.callback = [this, post] { chooseHero(post); }, .noTips = true});
        place(*view_, std::move(face), at + Vec2{0, 6});
        return;
    }
    view_
        ->add<qvButton>(at + Vec2{0, 6}, ButtonOptions{.size = Size{110, 110},
                                                       .normalPath = "home/pa_ico_plus.png",
                                                       .clickCallback = [this, post] { chooseHero(post); }})
        ->showRedDot(1, {.offset = {-30, -30}, .scale = 0.75f});
}

void WallCtrl::chooseHero(const Value& post) {
    const auto appointed = [this](const Value& wall) { createView(wall); };
    gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(
        HeroReplaceOptions{.title = I18N("选择英雄"),
                           .classTabs = false,
                           .api = std::string(serverApi::master_wall_choose_hero_panel),
                           .parm = Value{{"pid", post["position"]}},
                           .asker = this,
                           .appointed = appointed}));
}

}  // namespace qv
