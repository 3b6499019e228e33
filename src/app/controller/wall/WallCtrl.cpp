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
#include "constant/serverApi/master.h"
#include "engine/Sprite.h"
#include "kit/AniSprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Vec2 kPainted{568, 320};                 // the painting's middle; it grows with the screen
constexpr float kTowers[] = {176, 461, 675, 960};  // their middles; each has its commander
constexpr Size kPost{136, 168};

}  // namespace

WallCtrl::WallCtrl(const Value& wall) : PageCtrl("WallCtrl") {
    painting_ = add(qvdisplay::createFullScreenBitmapByName("home/cq_bg.png"));
    addFire();
    addPageTitle(*this, I18N("城 墙"));
    addButtons();
    addStrength();
    createView(wall);
    showStrength(USER_DATA["wall_defence"]);
    scope().on(eventSys::NAME_WALL_DEFENCE, [this](const Value& defence) { showStrength(defence); });
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { showStrength(USER_DATA["wall_defence"]); });
}

Vec2 WallCtrl::onWall(Vec2 painted) const {
    return Vec2{size().w / 2, size().h / 2} + (painted - kPainted) * painting_->scaleX();
}

// On the battlements and before the gate, for as long as the wall is damaged.
void WallCtrl::addFire() {
    struct Fire {
        Vec2 foot;
        float scale;
    };
    constexpr Fire kFires[] = {{{300, 268}, 0.9f}, {{372, 262}, 0.7f}, {{520, 300}, 0.8f}, {{610, 300}, 0.9f},
                               {{765, 262}, 0.8f}, {{842, 268}, 1},    {{180, 250}, 0.7f}, {{958, 250}, 0.7f}};
    Node* fires = add<Node>();
    for (const Fire& fire : kFires)
        place(
            *fires, newAniSprite("animation/home/ani_wall.plist", {.frameTime = 0.1, .opacity = 255}),
            onWall(fire.foot), kByBottom)
            ->setScale(fire.scale * painting_->scaleX());
    everySecond(*this, [fires] { fires->setVisible(!gqvGlobalManager().isWallDefenceFull()); });
}

void WallCtrl::addButtons() {
    addWayHome(*this);
    auto* help = add<qvButton>(
        Vec2{size().w - 145, size().h - 45},
        ButtonOptions{.normalPath = "fight/btn_tj.png", .clickCallback = [] {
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
    level_ = place<LevelBadge>(*bar_, {4, middle}, kByMiddle);
    level_->setScale(1.5f);
    putOut_ = add<qvButton>(
        Vec2{size().w - (size().w - bar.w) / 4, kHeight},
        ButtonOptions{.text = I18N("灭火"), .clickCallback = [this] {
                          act(serverApi::master_put_out_fire, {{"from", 1}});
                      }});
    putOut_->showRedDot(1, {.scale = 0.75f});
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
    view_ = add<Node>();
    level_->setLevel(wall["wall_lev"]);
    addGains(wall);
    const char* const notes[] = {
        "选择守城英雄,协助防御领地", "城防战时,守城英雄会提升相应兵种类型的战力。", "对应统领位置只能上阵该类型的英雄"};
    constexpr Size kNotes{420, 76};
    constexpr float kLine = 21;
    Node* board = place(*view_, qvdisplay::createScale9Back2(kNotes), {size().w / 2, size().h - 54}, kByTop);
    float y = kNotes.h - 17;
    for (const char* note : notes) {
        place(
            *board, qvdisplay::newLabel2(I18N(note), fontSize16, note == notes[0] ? yellowColor : whiteColor),
            {kNotes.w / 2, y});
        y -= kLine;
    }
    const Value posts = wall["member_data"];
    for (std::size_t i = 0; i < std::min(posts.size(), std::size(kTowers)); ++i)
        addPost(posts.at(i), onWall({kTowers[i], 183}));
}

void WallCtrl::addGains(const Value& wall) {
    constexpr float kWidth = 235, kHead = 42, kRow = 22, kFoot = 20, kEdge = 24;  // clear of the frame's curls
    const Value gains = wall["info"];
    const float height = kHead + kFoot + kRow * static_cast<float>(std::max<std::size_t>(2, gains.size()));
    Node* panel = place(*view_, qvdisplay::createScale9Back10({kWidth, height}), {16, size().h - 6}, kByTopLeft);
    place(*panel, qvdisplay::newLabel2(I18N("增益"), fontSize18, yellowColor2), {kWidth / 2, height - 24});
    if (!gains.present())
        place(
            *panel, qvdisplay::newLabel2(wall["msg1"], fontSize18, darkColor),
            {kWidth / 2, (height - kHead + kFoot) / 2});
    float y = height - kHead - kRow / 2;
    for (const Value& gain : gains.rows()) {
        place(*panel, qvdisplay::newLabel2(gain["title"], fontSize18, darkColor), {kEdge, y}, kByLeft);
        place(*panel, qvdisplay::newLabel2(gain["content"], fontSize18), {kWidth - kEdge, y}, kByRight);
        y -= kRow;
    }
}

// His portrait, or a free place for such a hero; below it the name of the post.
void WallCtrl::addPost(const Value& post, Vec2 middle) {
    constexpr Vec2 kHero{kPost.w / 2, 102};
    const Value office = post["groove"];
    Node* card = place(*view_, qvdisplay::createScale9Back10(kPost), middle);
    auto* name = place<Sprite>(*card, {kPost.w / 2, 24}, kByMiddle, "home/pa_btframe_1.png");
    name->setSize({kPost.w - 8, 30});
    place<Sprite>(*name, {16, 15}, kByMiddle, "cardBg/arm_" + office["role_type"].text() + ".png")->setScale(0.8f);
    place(*name, qvdisplay::newLabel2(office["name"], fontSize18, yellowColor), {72, 15});
    const auto choose = [this, post] { chooseHero(post); };
    if (post["type"].present() && post["ico"].present()) {
        place<FaceButton>(*card, kHero, kByMiddle, post, FaceOptions{.callback = choose, .noTips = true});
        return;
    }
    auto* plus = card->add<qvButton>(
        kHero, ButtonOptions{.size = Size{110, 110}, .normalPath = "home/pa_ico_plus.png", .clickCallback = choose});
    plus->showRedDot(1, {.offset = {-30, -30}, .scale = 0.75f});
}

void WallCtrl::chooseHero(const Value& post) {
    const auto appointed = [this](const Value& wall) { createView(wall); };
    gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(HeroReplaceOptions{
        .title = I18N("选择英雄"),
        .classTabs = false,
        .api = std::string(serverApi::master_wall_choose_hero_panel),
        .parm = Value{{"pid", post["position"]}},
        .asker = this,
        .appointed = appointed}));
}

}  // namespace qv
