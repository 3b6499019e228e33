#include "app/controller/equip/EquipFunctionCtrl.h"

#include <algorithm>

#include "app/controller/equip/EquipView.h"
#include "app/parts/hero/HeroChange.h"
#include "app/parts/hero/HeroParts.h"
#include "app/parts/hero/HeroSwitchCtrl.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/serverApi/card.h"
#include "kit/Backs.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/qvTab.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kContent{840, 575};
constexpr float kFace = 80;

Value hintsFor(const Value& hero, int slot) { return hero["remind"]["equip_list"][std::to_string(slot)]; }

int gemHints(const Value& hints) {
    const Value places = hints["stone"];
    return static_cast<int>(
        std::ranges::count_if(places.keys(), [&](const std::string& place) { return places[place].num() >= 1; }));
}

}  // namespace

EquipFunctionCtrl::EquipFunctionCtrl(const Value& arguments)
    : PopCtrl("EquipFunctionCtrl"), arguments_(arguments), tab_(arguments["tab"].integer(kStrengthen)) {}

void EquipFunctionCtrl::onQVEnter() {
    constexpr float kCorner = 45;
    add(qvdisplay::createFullScreenBitmapByName("home/shade_back.png"));
    const auto leave = [this] {
        Loop::get().events.dispatch(eventSys::NAME_HEROFUNCTION_VISIBLE, Value{{"VISIBLE", 1}});
        closeSelf();
    };
    guildbackBtn = add<qvButton>(
        Vec2{size().w - kCorner, size().h - kCorner},
        ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = leave});
    guildbackBtn->setZ(100);
    content_ = place<Node>(*this, {size().w / 2, size().h / 2}, kByMiddle);
    content_->setSize(kContent);
    Node* half = place(*content_, createHalf(kFunctionHalf), {kContent.w, 0}, kByBottomRight);
    right_ = half->add<Node>();
    right_->setSize(kFunctionHalf);
    heroes_ = content_->add<HeroSwitchCtrl>(arguments_["heroes"]);
    heroes_->setArrowVisible(false);
    addTabs(*half);

    const Value hero = heroes_->getCurHeroData();
    int slot = arguments_["equip_type"].integer();
    for (int i = 1; slot == 0 && i <= kEquipSlots; ++i)
        if (equipmentAt(hero, i)["bid"].present()) slot = i;
    showHero(slot);
    showPiece();
    scope().on(eventSys::NAME_CARDDATA, [this](const Value& change) { heroChanged(change); });
}

void EquipFunctionCtrl::addTabs(Node& half) {
    const auto select = [this](int tab, bool first) {
        if (first) return;
        tab_ = tab;
        showPiece();
    };
    tabs_ = place<qvTab>(
        half, {kFunctionHalf.w - 12, kFunctionHalf.h - 60}, kByTopLeft,
        TabOptions{
            .textArray = {I18N("强 化"), I18N("升 星"), I18N("镶 嵌")},
            .callback = select,
            .spaceY = 24,
            .defaultIndex = tab_,
            .normalPath = "home/btn_bb_0_1.png",
            .selectPath = "home/btn_bb_1.png"});
    for (qvButton* tab : tabs_->getButtonArray()) tab->showRedDot(0, {.offset = {-14, -8}});
}

// The hero ----------------------------------------------------------------------------------------------------------

Value EquipFunctionCtrl::piece() const { return slot_ == 0 ? Value() : equipmentAt(heroes_->getCurHeroData(), slot_); }

void EquipFunctionCtrl::showHero(int slot) {
    constexpr float kColumn = 100, kRows[] = {148, 54};
    const Value hero = heroes_->getCurHeroData();
    if (left_) left_->remove();
    left_ = content_->add<HeroStage>(hero, nullptr);
    for (int i = 1; i <= kEquipSlots; ++i) {
        const Value piece = equipmentAt(hero, i);
        auto face = std::make_unique<FaceButton>(
            piece, FaceOptions{
                       .callback =
                           [this, i] {
                               choose(i);
                               showPiece();
                           },
                       .noTips = true,
                       .touchStatus = piece["bid"].present(),
                       .defaultIndex = piece["equip_type"].integer(i),
                       .noPlus = true});
        face->setNumVisibleMethod(false);
        if (piece["bid"].present()) face->showRedDotMethod(hintsFor(hero, i)["remind"].integer(), {.scale = 0.75f});
        face->setScale(kFace / face->size().w);
        face->setName(std::to_string(i));
        place(
            *left_, std::move(face),
            {kHeroHalf.w / 2 + kColumn * static_cast<float>((i - 1) % 3 - 1), kRows[(i - 1) / 3]});
    }
    slot_ = 0;
    if (slot > 0) choose(slot);
}

void EquipFunctionCtrl::choose(int slot) {
    const Value hero = heroes_->getCurHeroData();
    if (!equipmentAt(hero, slot)["bid"].present()) return;
    slot_ = slot;
    if (mark_) mark_.get()->remove();
    const Node* face = left_->child(std::to_string(slot));
    mark_ = Weak<Node>(place(*left_, qvdisplay::createScale9Back6({kFace + 12, kFace + 12}), face->position()));
    const Value hints = hintsFor(hero, slot);
    starHints_ = hints[kREDDOT_EQUIP_STARTUP].integer();
    const int counts[] = {hints[kREDDOT_EQUIP_LEVELUP].integer(), starHints_, gemHints(hints)};
    for (std::size_t i = 0; i < std::size(counts); ++i) tabs_->getButtonArray()[i]->updateRedDot(counts[i]);
}

// Only the hero's half: whoever changed him draws the other one from his own answer. Gems are changed by other screens.
void EquipFunctionCtrl::heroChanged(const Value& change) {
    const Value hero = change["CARDDATA"], card = change["EXTDATA"]["data"]["card_info"];
    heroes_->updateHeroData(hero);
    if (hero.present() && heroes_->getCurHeroData()["bid"].sameText(hero["bid"])) showHero(slot_);
    if (tab_ == kGems && card["bid"].present() && card["bid"].sameText(piece()["bid"]))
        drawTab(change["EXTDATA"]["data"]);
}

// The piece ---------------------------------------------------------------------------------------------------------

void EquipFunctionCtrl::showPiece() {
    constexpr std::string_view kQuestions[] = {
        serverApi::card_upequip_info, serverApi::card_evolve_info, serverApi::cardinfo};
    right_->removeChildren();
    const Value bid = piece()["bid"];
    if (!bid.present()) return;
    ask(kQuestions[tab_ - 1], Value{{"type", faceKind::kEquip}, {"bid", bid}},
        [this, tab = tab_, bid](const Value& data) {
            if (shows(tab, bid)) drawTab(data);
        });
}

void EquipFunctionCtrl::drawTab(const Value& data) {
    const Value card = data["card_info"];
    if (!card.present()) return;
    right_->removeChildren();
    if (tab_ == kStrengthen) {
        const bool shines = card["bid"].present() && card["bid"].sameText(strengthened_);
        if (shines) strengthened_ = {};
        view_ = Weak<EquipView>(right_->add<StrengthenView>(*this, card, shines));
    } else if (tab_ == kStars) {
        view_ = Weak<EquipView>(right_->add<EquipStarView>(*this, data));
    } else {
        view_ = Weak<EquipView>(right_->add<GemView>(*this, card));
    }
}

void EquipFunctionCtrl::change(std::string_view path, const Value& parm) {
    const Value strengthened = path == serverApi::do_upequip ? parm["bid"] : Value();
    const auto done = [page = Weak(this), tab = tab_, bid = piece()["bid"], strengthened](const Value& reply) {
        const Value data = reply["data"];
        if (data["hero_data"].present()) announceHero(data["hero_data"]);
        if (!page) return;
        if (strengthened.present()) page.get()->strengthened_ = strengthened;
        if (page.get()->shows(tab, bid)) page.get()->drawTab(data);
    };
    sendForGood(path, parm, done, {}, {.oneAtATime = true});
}

Node* EquipFunctionCtrl::getTaskButton(int step, const Value& task) {
    Node* button = view_ ? view_.get()->getTaskButton(step) : nullptr;
    return button ? button : BaseCtrl::getTaskButton(step, task);
}

}  // namespace qv
