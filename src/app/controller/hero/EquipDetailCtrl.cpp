#include "app/controller/hero/EquipDetailCtrl.h"

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/navigation/Screens.h"
#include "app/parts/hero/HeroParts.h"
#include "app/parts/hero/InfoSections.h"
#include "app/parts/items/GemPlace.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/serverApi/card.h"
#include "engine/ScrollView.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kStrip = 110;  // of the buttons
enum Workshop { kUpgrade = 1, kStars = 2 };

}  // namespace

EquipDetailCtrl::EquipDetailCtrl(
    HeroFunctionCtrl& page, Value piece, Value hero, Value heroes, std::function<void()> closed)
    : BaseCtrl("EquipDetailCtrl"),
      page_(page),
      piece_(std::move(piece)),
      hero_(std::move(hero)),
      heroes_(std::move(heroes)) {
    setSize(kHeroHalf);
    onTouch({.began = [this](const Touch& touch) { return screenBox().contains(touch.at); }});
    window_ = createWindow1(*this, kHeroHalf, {.callback = [this, closed] {
                  remove();
                  closed();
              }}).content;
    scope().on(eventSys::NAME_CARDDATA, [this](const Value& change) {
        const Value details = change["EXTDATA"], card = details["data"]["card_info"];
        if (details["keepEquipSuitView"].is(1) && card["bid"].sameText(piece_["bid"]))  // it has other gems
            createView(card);
    });
    requestCardInfo();
}

void EquipDetailCtrl::requestCardInfo() {
    ask(serverApi::cardinfo, Value{{"type", faceKind::kEquip}, {"bid", piece_["bid"]}},
        [this](const Value& data) { createView(data["card_info"]); });
}

void EquipDetailCtrl::createView(const Value& card) {
    constexpr float kHead = 108;
    upgrade_ = star_ = nullptr;
    if (content_) content_->remove();
    content_ = window_->add<Node>();
    content_->setSize(kHeroHalf);
    if (!card.present()) return;
    addHead(card);
    const float bottom = addGems(card);
    const Size panel{kHeroHalf.w - 12, kHeroHalf.h - kHead - bottom}, room{panel.w, panel.h - 8};
    const Vec2 middle{kHeroHalf.w / 2, bottom + panel.h / 2};
    place(*content_, qvdisplay::createWindowFrame(1, panel), middle);
    auto* view = place<ScrollView>(*content_, middle, kByMiddle, room);
    auto sections = createInfoSections(card["list"], room.w, {}, view);
    view->setInnerSize(sections->size(), true);
    view->inner().add(std::move(sections));
    addButtons(card["remind"]);
}

void EquipDetailCtrl::addHead(const Value& card) {
    constexpr float kFace = 85, kLeft = 18, kTexts = kLeft + kFace + 12, kMiddle = kHeroHalf.h - 60;
    auto face = std::make_unique<FaceButton>(card);
    face->setNumVisibleMethod(false);
    face->setScale(kFace / face->size().w);
    place(*content_, std::move(face), {kLeft, kMiddle}, kByLeft);
    fit(*place(
            *content_, qvdisplay::createNicknameLabel(card["sort"].integer(), card["name"], fontSize22),
            {kTexts, kMiddle + 16}, kByLeft),
        kHeroHalf.w - kTexts - kLeft);
    place(
        *content_,
        qvdisplay::newLabel2("LV" + card["level"].text() + "/" + card["level_max"].text(), fontSize18, darkColor),
        {kTexts, kMiddle - 16}, kByLeft);
}

// Gems --------------------------------------------------------------------------------------------------------------

float EquipDetailCtrl::addGems(const Value& card) {
    constexpr float kGem = 65, kBetween = 75, kMiddle = kStrip + 38;
    if (card["stone_list"].size() == 0) return kStrip;
    for (int i = 1; i <= kGemPlaces; ++i)
        if (auto gem = createGemPlace(card, i, GemPlaceIn::Details)) {
            gem->setScale(kGem / gem->size().w);
            place(*content_, std::move(gem), {kHeroHalf.w / 2 + kBetween * (static_cast<float>(i) - 2.5f), kMiddle});
        }
    return kStrip + 78;
}

// What can be done --------------------------------------------------------------------------------------------------

void EquipDetailCtrl::addButtons(const Value& remind) {
    const auto button = [this](int number, Look look, const char* text, std::function<void()> press) {
        const Vec2 at{kHeroHalf.w * (number % 2 == 0 ? 0.27f : 0.73f), number < 2 ? 84.f : 31.f};
        return content_->add<qvButton>(
            at, ButtonOptions{.look = look, .text = I18N(text), .clickCallback = [press] { press(); }});
    };
    upgrade_ = button(0, Look::Main, "强 化", [this] { openWorkshop(kUpgrade); });
    star_ = button(1, Look::Main, "升 星", [this] { openWorkshop(kStars); });
    button(2, Look::Quiet, "更 换", [this] { chooseEquipment(I18N("更换装备"), hero_, piece_); });
    button(3, Look::Quiet, "卸 下", [this] {
        const Value what{{"position", hero_["position"]}, {"type", faceKind::kEquip}, {"bid", piece_["bid"]}};
        page_.train(hero_, serverApi::card_do_off, what, "hero_data");
    });
    upgrade_->showRedDot(remind[kREDDOT_HERO_LEVELUP].integer());
    star_->showRedDot(remind[kREDDOT_HERO_STARTUP].integer());
}

void EquipDetailCtrl::openWorkshop(int tab) {
    Loop::get().events.dispatch(eventSys::NAME_HEROFUNCTION_VISIBLE, Value{{"VISIBLE", 0}});
    pushScreen("EquipFunctionCtrl", Value{{"heroes", heroes_}, {"tab", tab}, {"equip_type", piece_["equip_type"]}});
}

}  // namespace qv
