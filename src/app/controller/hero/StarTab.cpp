#include "app/controller/hero/StarTab.h"

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/hero/HeroParts.h"
#include "app/parts/hero/HeroReplaceCtrl.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/serverApi/card.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kTop = kFunctionHalf.h, kMiddle = kFunctionHalf.w / 2;

}  // namespace

void StarTab::show(const Value& data) {
    Node& half = newLeft();
    half.add(page_.createStage(hero_));
    attributes_ = place<AttributeBox>(half, {kHeroHalf.w / 2, 15}, kByBottom);
    newRight();
    companion_ = {};
    if (data.present())
        drawTab(data);
    else
        requestInfo(serverApi::card_evolve_info, [this](const Value& answer) { drawTab(answer); });
}

void StarTab::drawTab(const Value& data) {
    const Value now = data["card_info"], next = data["card_info_next"], stuff = data["stuff"];
    attributes_->show(now["base_info"]);
    page_.showRedDot(now["remind"]);
    addChange(now, next.present() ? next : now);
    addMessage(data);
    if (data["evol_disable"].is(1)) return;
    addMaterials(now, stuff);
    addCost(now, stuff["money"]);
}

void StarTab::addChange(const Value& now, const Value& next) {
    constexpr float kFaces = kTop - 85, kAside = 120;
    const auto addHero = [this](const Value& hero, float x) {
        auto face = std::make_unique<FaceButton>(hero);
        face->setStarVisibleMethod(false);
        place(*right(), std::move(face), {x, kFaces});
        place(*right(), qvdisplay::createStarNode(hero["star"].integer()), {x, kFaces - 64});
    };
    addHero(now, kMiddle - kAside);
    addHero(next, kMiddle + kAside);
    place<Sprite>(*right(), {kMiddle, kFaces}, kByMiddle, "home/arrow_jj.png")->setScale(0.8f);
}

// Where nothing more can be done, the message has the half for itself.
void StarTab::addMessage(const Value& data) {
    constexpr Size kPlate{400, 125};
    const float y = data["evol_disable"].is(1) ? kTop / 2 : kTop - 262;
    Node* plate = place(*right(), qvdisplay::createScale9Back2(kPlate), {kMiddle, y});
    plate->setOpacity(150);
    for (const float edge : {0.f, kPlate.h})
        place<Sprite>(*plate, {kPlate.w / 2, edge}, kByMiddle, "home/ts_hb.png")->setFlip(false, edge == 0);
    place(
        *plate,
        qvdisplay::newRichText({kPlate.w - 60, 100}, data["info"].text(), {.size = fontSize18, .color = redColor}),
        {kPlate.w / 2, kPlate.h / 2});
}

// Materials --------------------------------------------------------------------------------------------------------

void StarTab::addMaterials(const Value& card, const Value& stuff) {
    const auto choose = [this, card](FaceButton& slot) { chooseHero(card, slot); };
    place(*right(), createMaterialBox(stuff, choose), {kMiddle, kTop - 332}, kByTop);
}

void StarTab::chooseHero(const Value& card, FaceButton& place) {
    const auto open = [this, place = &place](const Value& heroes) {
        const auto chosen =
            right()->scope().wrap([this, place](const Value& hero, int, HeroReplaceCtrl&) { takeHero(hero, *place); });
        gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(HeroReplaceOptions{
            .title = I18N("选择英雄"), .classTabs = false, .first = Value{{"data", heroes}}, .callback = chosen}));
    };
    page_.ask(
        serverApi::card_evolve_choose_stuff, Value{{"type", place.record()["type"]}, {"bid", card["bid"]}},
        right()->scope().wrap(open));
}

void StarTab::takeHero(const Value& hero, FaceButton& place) {
    if (!hero["bid"].present()) return;
    companion_ = hero["bid"];
    if (companionFace_) companionFace_.get()->remove();
    companionFace_ = Weak<Node>(qv::place<FaceButton>(
        place, {place.size().w / 2, place.size().h / 2}, kByMiddle, hero,
        FaceOptions{.noTips = true, .touchStatus = false}));
    companionFace_.get()->setZ(2);
}

void StarTab::addCost(const Value& card, const Value& money) {
    constexpr float kCosts = 94, kButton = 44;
    if (money.present()) {
        const Value kind = money["type"];
        place<CostLine>(
            *right(), {kMiddle, kCosts}, kByMiddle, moneyPicture(kind), USER_DATA["v_money" + kind.text()],
            money["need_money"])
            ->follow(kind);
    }
    const auto rise = [this, bid = card["bid"]] {
        Value parm = Value{{"type", 1}, {"bid", bid}};
        if (companion_.present()) parm.set("stuff_bid", companion_);
        page_.train(hero_, serverApi::card_do_evolve, parm, "hero_data");
    };
    right()
        ->add<qvButton>(
            Vec2{kMiddle, kButton},
            ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("进 阶"), .clickCallback = rise})
        ->showRedDot(card["remind"][kREDDOT_HERO_STARTUP].integer(), {.scale = 0.75f});
}

}  // namespace qv
