#include "app/controller/wall/WallCtrl.h"

#include <algorithm>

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
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "engine/Sprite.h"
#include "kit/AniSprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

// One of the two panels, by its left edge from the page's middle: a heading, and the board below it.
Node* addPanel(Node& view, float left, float width, std::string_view heading) {
    constexpr float kHigh = 410, kHead = 50, kFoot = 20, kRim = 10;
    const Size page = view.parent()->size(), board{width - 2 * kRim, kHigh - kHead - kFoot};
    Node* panel = place(view, qvdisplay::createScale9Back10({width, kHigh}), {page.w / 2 + left, page.h / 2}, kByLeft);
    const Vec2 head{width / 2, kHigh - 27};
    place<Sprite>(*panel, head, kByMiddle, "home/pa_btframe_1.png");
    place(*panel, qvdisplay::newLabel2(heading, fontSize18, yellowColor2), head);
    return place(*panel, qvdisplay::createScale9Back2(board), {kRim, kFoot}, kByBottomLeft);
}

}  // namespace

WallCtrl::WallCtrl(const Value& wall) : PageCtrl("WallCtrl") {
    addFire(*add(qvdisplay::createFullScreenBitmapByName("home/cq_bg.png")));
    addPageTitle(*this, I18N("城 墙"));
    addButtons();
    addStrength();
    createView(wall);
    showStrength(USER_DATA["wall_defence"]);
    scope().on(eventSys::NAME_WALL_DEFENCE, [this](const Value& defence) { showStrength(defence); });
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { showStrength(USER_DATA["wall_defence"]); });
}

// On the battlements above and below, for as long as the wall is damaged. It grows with the painting.
void WallCtrl::addFire(Node& painting) {
    constexpr float kApart = 140, kFirst = -493, kRows[] = {220, -250};  // from the painting's middle
    const Size whole = painting.size();
    Node* fires = painting.add<Node>();
    for (float x = kFirst; x < whole.w / 2; x += kApart)
        for (const float y : kRows)
            place(
                *fires, newAniSprite("animation/home/ani_wall.plist", {.frameTime = 0.1, .opacity = 255}),
                {whole.w / 2 + x, whole.h / 2 + y}, kByBottom);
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

void WallCtrl::askAnew() {
    ask(serverApi::master_wall_index, {}, [this](const Value& wall) { createView(wall); });
}

void WallCtrl::createView(const Value& wall) {
    if (view_) view_->remove();
    view_ = add<Node>();
    level_->setLevel(wall["wall_lev"]);
    addGains(wall);
    addDefenders(wall["member_data"]);
}

void WallCtrl::addGains(const Value& wall) {
    constexpr float kRow = 25, kEdge = 14, kAbove = 20;
    Node* board = addPanel(*view_, -463, 235, I18N("增益"));
    const Size room = board->size();
    const Value gains = wall["info"];
    if (!gains.present()) {
        place(*board, qvdisplay::newLabel2(wall["msg1"], fontSize18, darkColor), {room.w / 2, room.h / 2});
        return;
    }
    const auto fill = [gains](Node& row, std::size_t i) {
        const Size size = row.size();
        const Node* value = place(
            row, qvdisplay::newLabel2(gains.at(i)["content"], fontSize18), {size.w - kEdge, size.h / 2}, kByRight);
        fit(*place(
                row, qvdisplay::newLabel2(gains.at(i)["title"], fontSize18, darkColor), {kEdge, size.h / 2}, kByLeft),
            size.w - 2 * kEdge - 8 - value->size().w);
    };
    auto* list = board->add<List>(Size{room.w, room.h - 2 * kAbove}, Rows{.height = kRow, .fill = fill});
    list->setPosition({0, kAbove});
    list->show(gains.size());
}

void WallCtrl::addDefenders(const Value& posts) {
    constexpr float kEdge = 25, kPost = 150, kPosts = 178, kLine = 25;
    Node* board = addPanel(*view_, -207, 670, I18N("守城英雄"));
    const Size room = board->size();
    const auto fill = [this, posts](Node& cell, std::size_t i) { fillPost(cell, posts.at(i)); };
    const Vec2 seen = posts_ ? posts_->offset() : Vec2{};
    posts_ =
        board->add<List>(Size{room.w - kEdge - 5, kPosts}, Rows{.height = kPost, .fill = fill, .way = Way::Horizontal});
    posts_->setPosition({kEdge, room.h - kPosts - 16});
    posts_->show(posts.size());
    posts_->setOffset(seen);
    const char* const notes[] = {
        "选择守城英雄,协助防御领地", "城防战时,守城英雄会提升相应兵种类型的战力。", "对应统领位置只能上阵该类型的英雄"};
    float y = 20 + 2 * kLine;
    for (const char* note : notes) {
        place(
            *board, qvdisplay::newLabel2(I18N(note), fontSize18, note == notes[0] ? yellowColor : whiteColor),
            {kEdge, y}, kByLeft);
        y -= kLine;
    }
}

// The name of the post, and who holds it or a free place.
void WallCtrl::fillPost(Node& cell, const Value& post) {
    constexpr float kApart = 10, kSign = 38;
    const Size room = cell.size();
    place(cell, qvdisplay::createWindowFrame(1, {room.w - kApart, room.h}), {room.w / 2, room.h / 2});
    const Value office = post["groove"];
    auto* name = place<Sprite>(cell, {room.w / 2, room.h - 29}, kByMiddle, "home/pa_btframe_1.png");
    name->setSize({0.6f * name->size().w, name->size().h});
    const Vec2 middle{name->size().w / 2, name->size().h / 2};
    place<Sprite>(*name, {22, middle.y}, kByMiddle, "cardBg/arm_" + office["role_type"].text() + ".png")
        ->setScale(0.8f);
    auto* title = place(*name, qvdisplay::newLabel2(office["name"], fontSize18, yellowColor), middle);
    fit(*title, name->size().w - kSign - 6);
    title->setPosition({std::max(middle.x, kSign + title->box().w / 2), middle.y});
    const bool held = post["type"].present() && post["ico"].present();
    auto* face = place<FaceButton>(
        cell, {room.w / 2, room.h - 111}, kByMiddle, held ? post : Value{{"status", 1}, {"type", faceKind::kEquip}},
        FaceOptions{.callback = [this, post] { chooseHero(post); }, .noTips = true, .boxNode = posts_});
    if (!held) face->showRedDotMethod(1);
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
