#include "app/controller/hero/EquipTab.h"

#include "app/controller/hero/EquipDetailCtrl.h"
#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/guide/Guide.h"
#include "app/message/qvAlertManager.h"
#include "app/sound/qvSoundManager.h"
#include "constant/I18N.h"
#include "constant/serverApi/card.h"
#include "constant/taskSys.h"
#include "engine/Frames.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr float kTop = kFunctionHalf.h, kFace = 94;
constexpr std::array<Vec2, kEquipSlots> kPlaces{
    {{145, kTop - 105}, {355, kTop - 105}, {90, kTop - 245}, {410, kTop - 245}, {145, kTop - 385}, {355, kTop - 385}}};
constexpr int kWorn = 0;  // status of a place that holds a piece

bool worn(const Value& piece) { return piece["status"].num() == kWorn; }

}  // namespace

void EquipTab::startAnew() {
    Node& half = newLeft();
    half.add(page_.createStage(hero_));
    place<AttributeBox>(half, {kHeroHalf.w / 2, 15}, kByBottom, hero_["base_info"]);
    auto* back = place<Sprite>(newRight(), {kFunctionHalf.w / 2, kTop / 2}, kByMiddle, "home/di_12.png");
    back->setSize(kFunctionHalf);
    back->setZ(-1);
    slots_ = {};
    offBtn_ = onBtn_ = strengthenBtn_ = nullptr;
}

void EquipTab::show(const Value&) {
    startAnew();
    requestInfo(serverApi::card_equip_info, [this](const Value& data) {
        const Value card = data["card_info"];
        if (!card.present()) return;
        page_.updateHeroData(card);
        drawTab(card);
    });
}

void EquipTab::heroChanged(const Value& hero, const Value& details) {
    hero_ = hero;
    startAnew();
    drawTab(hero);
    playStrengthening(details["up_msgs"]);
}

void EquipTab::drawTab(const Value& hero) {
    hero_ = hero;
    page_.showRedDot(hero["remind"]);
    auto* ring = place<Sprite>(*right(), {kFunctionHalf.w / 2, kTop - 245}, kByMiddle, "home/g_jn.png");
    ring->setScale(1.7f, 1.5f);
    ring->setOpacity(110);
    for (int slot = 1; slot <= kEquipSlots; ++slot) addSlot(hero, slot);
    addButtons(hero);
    if (const EquipDetailCtrl* open = page_.equipment()) {
        mark(slotOf(open->piece()));
        enableButtons(false);
    }
}

void EquipTab::addSlot(const Value& hero, int slot) {
    const Value piece = equipmentAt(hero, slot);
    const int fits = hero["remind"]["equip_list"][std::to_string(slot)]["remind"].integer();
    auto face = std::make_unique<FaceButton>(
        piece, FaceOptions{
                   .callback = [this, slot] { tapSlot(slot); },
                   .noTips = true,
                   .defaultIndex = piece["equip_type"].integer(slot),
                   .noPlus = fits < 1,
                   .plusSplash = true,
                   .smallPlus = slot % 2 == 1 ? SmallPlus::UpperLeft : SmallPlus::UpperRight});
    face->setNumVisibleMethod(false);
    face->setLevelMethod(piece["level"]);
    face->showRedDotMethod(fits, {.scale = 0.75f});
    Slot& place = slots_[static_cast<std::size_t>(slot - 1)];
    const Vec2 middle = kPlaces[static_cast<std::size_t>(slot - 1)];
    place.face = qv::place(*right(), std::move(face), middle);
    place.frame = qv::place(*right(), qvdisplay::createScale9Back6({kFace + 20, kFace + 20}), middle);
    place.frame->setVisible(false);
}

void EquipTab::addButtons(const Value& hero) {
    constexpr float kBottom = 65, kAside = 90, middle = kFunctionHalf.w / 2;
    bool any = false;
    for (int slot = 1; slot <= kEquipSlots; ++slot) any = any || worn(equipmentAt(hero, slot));
    const auto button = [this](Vec2 at, const char* picture, const char* text, std::string_view path, Value parm) {
        return right()->add<qvButton>(
            at, ButtonOptions{.normalPath = picture, .text = text[0] ? I18N(text) : "", .clickCallback = [=, this] {
                                  if (path == serverApi::card_do_upequip_auto) {
                                      page_.closeEquipment();
                                      detailClosed();
                                  }
                                  page_.train(hero_, path, parm, "hero_data");
                              }});
    };
    const Value bid = hero["bid"];
    offBtn_ = any ? button(
                        {middle - kAside, kBottom}, "home/btn_y_3.png", "一键卸下", serverApi::card_do_off_equip_auto,
                        Value{{"hero_bid", bid}})
                  : nullptr;
    onBtn_ = button(
        {any ? middle + kAside : middle, kBottom}, "home/btn_y_2.png", "一键装备", serverApi::card_do_active_equip_auto,
        Value{{"hero_bid", bid}, {"position", hero["position"]}});
    onBtn_->showRedDot(hero["remind"]["equip_ware"].integer(), {.scale = 0.75f});
    strengthenBtn_ = hero["equip_auto_up"].is(1) ? button(
                                                       {middle, kTop - 245}, "home/btn_y_yjqh.png", "",
                                                       serverApi::card_do_upequip_auto, Value{{"bid", bid}})
                                                 : nullptr;
}

void EquipTab::enableButtons(bool on) {
    for (qvButton* button : {offBtn_, onBtn_})
        if (button) button->setUsable(on);
}

// Pieces --------------------------------------------------------------------------------------------------------

int EquipTab::slotOf(const Value& piece) const {
    for (int slot = 1; slot <= kEquipSlots; ++slot)
        if (const Value worn = equipmentAt(hero_, slot)["bid"]; worn.num() != 0 && worn.sameText(piece)) return slot;
    return 0;
}

void EquipTab::mark(int slot) {
    for (std::size_t i = 0; i < slots_.size(); ++i)
        if (slots_[i].frame) slots_[i].frame->setVisible(static_cast<int>(i) + 1 == slot);
}

void EquipTab::tapSlot(int slot) {
    const Value piece = equipmentAt(hero_, slot);
    const EquipDetailCtrl* open = page_.equipment();
    if (worn(piece) && open && open->piece().sameText(piece["bid"])) return;
    page_.closeEquipment();
    mark(worn(piece) ? slot : 0);
    enableButtons(!worn(piece));
    if (worn(piece))
        page_.showEquipment(piece);
    else
        chooseEquipment(I18N("装备穿戴"), hero_, piece);
}

void EquipTab::detailClosed() {
    mark(0);
    enableButtons(true);
}

// Each piece in turn lights up and tells how it went; the last one stays marked.
void EquipTab::playStrengthening(const Value& results) {
    constexpr double kEach = 0.3;
    bool first = true;
    for (std::size_t i = 0; i < results.size(); ++i) {
        const Value result = results.at(i);
        const int slot = slotOf(result["bid"]);
        if (slot == 0) continue;
        if (std::exchange(first, false)) mark(slot);
        right()->run(seq(wait(kEach * static_cast<double>(i)), call([this, slot, result] {
                             if (!page_.equipment()) mark(slot);
                             if (result["success"].is(1)) {
                                 gqvSoundManager().playEffect(qvSoundManager::kMUSIC_qianghua);
                                 auto* shine = place<Sprite>(
                                     *right(), kPlaces[static_cast<std::size_t>(slot - 1)], kByMiddle, "");
                                 shine->run(seq(playFrames("animation/home/auto_equip_ani.plist"), removeSelf()));
                             }
                             gqvAlertManager().createAlertMsgs(result["msgs"]);
                         })));
    }
}

// Tasks and the tutorial --------------------------------------------------------------------------------------------

Node* EquipTab::getTaskButton(int step, const Value& task) {
    switch (step) {
        case taskSys::HeroFunctionCtrl_AUTOZB_BT_ID:
            return onBtn_;
        case taskSys::HeroFunctionCtrl_EQUIP_YJZB_ID:
            return strengthenBtn_;
        case taskSys::HeroFunctionCtrl_EQUIP_SEL_ID: {
            const int slot = slotOf(task["equip_bid"]);
            return slot > 0 ? slots_[static_cast<std::size_t>(slot - 1)].face : nullptr;
        }
        case kWanted: {  // his helmet; when it is to be strengthened, whatever he wears
            constexpr int kHelmet = 2;
            int slot = kHelmet;
            if (qvGuideManager::checkGuide(kGUIDE_ID_EQUIP_UPGRADE) && !worn(equipmentAt(hero_, kHelmet)))
                for (slot = 1; slot <= kEquipSlots && !worn(equipmentAt(hero_, slot));) ++slot;
            return slot <= kEquipSlots ? slots_[static_cast<std::size_t>(slot - 1)].face : nullptr;
        }
        default:
            return nullptr;
    }
}

}  // namespace qv
