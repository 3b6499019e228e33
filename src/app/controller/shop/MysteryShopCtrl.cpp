#include "app/controller/shop/MysteryShopCtrl.h"

#include <utility>

#include "app/controller/shop/GemCounter.h"
#include "app/economy/qvGlobalManager.h"
#include "app/message/qvTipManager.h"
#include "app/parts/MoneyView3.h"
#include "app/parts/Purchase.h"
#include "app/parts/award/PublicPopCtrl.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/shop.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kOffer{376, 170};
constexpr float kEdge = 15, kHead = 25, kBetween = 190;
constexpr Vec2 kFace{62, 100};
constexpr float kBeside = 122;  // what stands at the right of the face
constexpr int kBarter = 1, kPack = 2;

Node* addName(Node& card, const Value& offer, float left) {
    auto* label =
        place(card, qvdisplay::newLabel2(offer["name"], fontSize20, magentaColor), {left, kOffer.h - 30}, kByLeft);
    fit(*label, kOffer.w - left - 60);
    return label;
}

void addStars(Node& card, const Value& offer) {
    if (const int stars = offer["star"].integer(); stars > 0) {
        auto row = qvdisplay::createStarNode(stars);
        fit(*row, 100, 0.8f);
        place(card, std::move(row), {kFace.x, 28});
    }
}

void addDone(Node& card, const char* text) {
    auto* tick = place<Sprite>(card, {kBeside + 40, 66}, kByMiddle, "home/checked.png");
    place(
        card, qvdisplay::newLabel2(I18N(text), fontSize24, yellowColor),
        {tick->position().x + tick->size().w / 2 + 10, 66}, kByLeft);
}

Node* addBox(Node& parent, Vec2 left, float width) {
    return place(parent, createAmountPlate({width, 32}), left, kByLeft);
}

}  // namespace

MysteryShopCtrl::MysteryShopCtrl() : PopCtrl("MysteryShopCtrl") {
    constexpr float kBar = 60;  // above what the city has to say
    place<ColourBox>(*this, {size().w / 2, size().h}, kByTop, Colour{14, 19, 26}, Size{size().w, kBar - 12});
    place(*this, qvdisplay::createScale9Back2({size().w + 20, kBar}), {size().w / 2, size().h + 12}, kByTop);
    place<MoneyView3>(*this, {5, size().h - 5}, kByTopLeft);
    place<GemCounter>(*this, {size().w - 15, size().h - 25}, kByRight);
    const Window window = setBackGroundType(2, {.title = I18N("旅行商人")});
    window.window->setPosition({size().w / 2, (size().h - 45) / 2});
    board_ = window.content;
    window.window->add<qvButton>(
        Vec2{30, window.window->size().h - 20},
        ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = [this] { showRules(); }});
    load();
}

void MysteryShopCtrl::load() {
    ask(serverApi::shop_war_market_x, {}, [this](const Value& state) { createView(state); });
}

bool MysteryShopCtrl::renew(const Value& parm) {
    return act(
        serverApi::shop_do_war_market_x_refresh, parm, [this](const Value& state) { createView(state); }, {},
        {.oneAtATime = true});
}

void MysteryShopCtrl::createView(const Value& state) {
    if (view_) view_->remove();
    view_ = board_->add<Node>();
    view_->setSize(board_->size());
    for (int pos = 1; pos <= 4; ++pos) addOffer(state["list"].at(pos - 1), pos);
    addRefresh(state);
}

// The offers ---------------------------------------------------------------------------------------------------------

void MysteryShopCtrl::addOffer(const Value& slot, int pos) {
    const Size room = view_->size();
    const bool right = pos % 2 == 0, low = pos > 2;
    Node* card = place(
        *view_, qvdisplay::scale9BgCustom("home/shop_back.png", {}, {8, 8, 6, 6}, kOffer),
        {right ? room.w - kEdge : kEdge, room.h - kHead - (low ? kBetween : 0)}, right ? kByTopRight : kByTopLeft);
    if (slot["type"].is(kBarter)) addBarter(*card, slot["data"], pos);
    if (slot["type"].is(kPack)) addPack(*card, slot["data"], pos);
}

void MysteryShopCtrl::addBarter(Node& card, const Value& offer, int pos) {
    auto face = std::make_unique<FaceButton>(offer);
    face->setStarVisibleMethod(false);
    place(card, std::move(face), kFace);
    float left = kBeside;
    if (offer["sub_attr"].present()) {
        auto* kind = place<Sprite>(card, {left, kOffer.h - 30}, kByLeft, moneyPicture(offer["sub_attr"]));
        kind->setScale(0.6f);
        left += kind->size().w * 0.6f + 6;
    }
    addName(card, offer, left);
    addStars(card, offer);
    if (offer["exchange"].is(1)) return addDone(card, "已兑换");
    addLock(card, offer, pos);

    const Value money = offer["money"];
    const Node* caption =
        place(card, qvdisplay::newLabel2(I18N("消耗"), fontSize18, darkColor), {kBeside, 92}, kByLeft);
    Node* box = addBox(card, {kBeside + 10 + caption->size().w, 92}, 140);
    auto* price = place(
        *box,
        createMoneyText(
            money["type"], qvdisplay::stringFormatUnit(money["num"]), {.fontSize = fontSize18, .iconScale = 0.6f}),
        {8, 16}, kByLeft);
    price->setTextColor(offer["reach"].is(0) ? redColor : whiteColor);
    price->scope().on(eventSys::NAME_USERRESDATA, [price, money](const Value&) {
        price->setTextColor(
            gqvGlobalManager().getResValueByCid(money["type"]) >= money["num"].num() ? whiteColor : redColor);
    });
    card.add<qvButton>(
            Vec2{kOffer.w - 75, 36},
            ButtonOptions{.text = I18N("兑 换"), .clickCallback = [=, this] { barter(offer, pos); }})
        ->setUsable(money["num"].present());
}

void MysteryShopCtrl::barter(const Value& offer, int pos) {
    const auto changed = [this](const Value& state) {
        if (state["list"].present() && state["refresh"].present()) createView(state);
    };
    act(serverApi::shop_war_market_exchange, {{"shop_id", offer["shop_id"]}, {"pos", pos}}, changed, {},
        {.oneAtATime = true});
}

void MysteryShopCtrl::addPack(Node& card, const Value& offer, int pos) {
    const auto open = [offer] { pushPublicPop({.type = "MysteryShop", .data = offer}); };
    auto* face =
        card.add<qvButton>(kFace, ButtonOptions{.normalPath = "cardBg/card_face_bg_3.png", .clickCallback = open});
    const Vec2 middle{face->size().w / 2, face->size().h / 2};
    place<Sprite>(*face, middle, kByMiddle, "home/icon_77.png");
    place<Sprite>(*face, middle, kByMiddle, "cardBg/card_face_bg_3_0.png");
    addName(card, offer, kBeside);
    addStars(card, offer);
    if (offer["is_buy"].is(1)) return addDone(card, "已购买");
    addLock(card, offer, pos);
    place(
        card, qvdisplay::newLabel2(I18N("%d元", offer["price"].integer()), fontSize24, redColor), {kBeside, 92},
        kByLeft);
    const auto buy = [this, offer] { buyWithMoney(*this, offer, [this] { load(); }); };
    card.add<qvButton>(Vec2{kOffer.w - 75, 36}, ButtonOptions{.text = I18N("购 买"), .clickCallback = buy});
}

void MysteryShopCtrl::addLock(Node& card, Value offer, int pos) {
    const auto picture = [](const Value& lock) { return lock.is(1) ? "home/lock.png" : "home/open_lock.png"; };
    const auto turn = [this, offer, pos, picture](qvButton& button) {
        const Value parm{{"shop_id", offer["shop_id"]}, {"pos", pos}, {"lock", offer["lock"].num()}};
        act(serverApi::shop_war_market_lock, parm, [offer, picture, lock = Weak(&button)](const Value& data) mutable {
            offer.set("lock", data["lock"]);
            if (lock) lock.get()->setNormalTexture(picture(offer["lock"]));
        });
    };
    card.add<qvButton>(
        Vec2{kOffer.w - 30, kOffer.h - 34},
        ButtonOptions{.normalPath = picture(offer["lock"]), .scale = 0.8f, .clickCallback = turn});
}

// New offers ---------------------------------------------------------------------------------------------------------

void MysteryShopCtrl::addRefresh(const Value& state) {
    constexpr float kLine = 40;
    const auto caption = [this](const char* text, float left) {
        return left + 8 +
               place(*view_, qvdisplay::newLabel2(I18N(text), fontSize18, darkColor), {left, kLine}, kByLeft)->size().w;
    };
    const Value refresh = state["refresh"], times = refresh["times"], cost = state["info"];
    addClock(*addBox(*view_, {caption("刷新时间", 20), kLine}, 115), refresh["wait_time"].num());
    place(
        *view_, qvdisplay::newLabel2(times["cur_num"].text() + "/" + times["total_num"].text(), fontSize18),
        {caption("刷新次数", 250), kLine}, kByLeft);
    Node* box = addBox(*view_, {caption("消耗", 430), kLine}, 130);
    std::string amount = cost["need_num"].text();
    if (cost["type"].is(faceKind::kItem)) {
        auto face = std::make_unique<FaceButton>(cost, FaceOptions{.noTips = true, .noBox = true});
        face->setNumVisibleMethod(false);
        face->setScale(34 / face->size().w);
        place(*box, std::move(face), {22, 16});
        amount = cost["num"].text("0") + "/" + amount;
    } else if (cost["type"].present()) {
        place<Sprite>(*box, {22, 16}, kByMiddle, moneyPicture(cost["type"]))->setScale(0.65f);
    }
    place(*box, qvdisplay::newLabel2(amount, fontSize18), {120, 16}, kByRight);
    view_->add<qvButton>(
        Vec2{view_->size().w - 80, kLine},
        ButtonOptions{.look = Look::Go, .text = I18N("刷新"), .clickCallback = [this] {
                          renew({{"refresh", 1}});
                      }});
}

// A second after it shows zero the merchant has new offers; while he barters they wait.
void MysteryShopCtrl::addClock(Node& box, double seconds) {
    if (seconds <= 0) return;
    auto* clock = place(box, qvdisplay::newLabel2("", fontSize18), {box.size().w / 2, 16});
    everySecond(*clock, [this, clock, left = Countdown(seconds), atZero = 0, hasAsked = false]() mutable {
        clock->setText(qvdisplay::formatTime(left.left()));
        if (left.over() && ++atZero >= 2 && !hasAsked) hasAsked = renew({});
    });
}

void MysteryShopCtrl::showRules() {
    constexpr Size kPanel{605, 335};
    constexpr float kLeft = 25, kLineGap = 15;
    Node* layer = openTipLayer(kUI_ZORDER_LOADING_88888);
    if (!layer) return;
    const Window window = createWindow1(*layer, kPanel);
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition({size().w / 2, size().h / 2});
    const std::string lines[] = {
        I18N("1.黑市会带来各种商品,以物易物,时有惊喜"),
        I18N("2.每期商品会出现6小时,时间到后将会出现一批新的商品,\n也可以使用道具或晶石刷新"),
        I18N("3.可以将商品锁定,被锁定的未兑换商品不会被兑换")};
    float y = kPanel.h - 90;
    for (const std::string& line : lines) {
        auto text = qvdisplay::newLabel2(line, fontSize20, darkColor);
        text->setBox({kPanel.w - 2 * kLeft, 0}, AlignX::Left, AlignY::Top);
        y -= place(*window.content, std::move(text), {kLeft, y}, kByTopLeft)->size().h + kLineGap;
    }
}

}  // namespace qv
