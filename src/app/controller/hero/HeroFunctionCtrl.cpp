#include "app/controller/hero/HeroFunctionCtrl.h"

#include <array>
#include <utility>

#include "app/controller/hero/AptitudeTab.h"
#include "app/controller/hero/EquipDetailCtrl.h"
#include "app/controller/hero/EquipTab.h"
#include "app/controller/hero/HeroDetailCtrl.h"
#include "app/controller/hero/LevelTab.h"
#include "app/controller/hero/SkillTab.h"
#include "app/controller/hero/StarTab.h"
#include "app/guide/Guide.h"
#include "app/parts/hero/HeroChange.h"
#include "app/parts/hero/HeroParts.h"
#include "app/parts/hero/HeroSwitchCtrl.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/qvTab.h"

namespace qv {

namespace {

constexpr float kSwitch = 177, kSwitchOverSkills = 112;  // below the top
constexpr std::array<std::string_view, 5> kReminders{
    gameSys::kREDDOT_HERO_EQUIP, gameSys::kREDDOT_HERO_LEVELUP, gameSys::kREDDOT_HERO_STARTUP, "",
    gameSys::kREDDOT_HERO_QUALITY};

}  // namespace

HeroFunctionCtrl::HeroFunctionCtrl(Value heroes) : PopCtrl("HeroFunctionCtrl"), heroes_(std::move(heroes)) {}

void HeroFunctionCtrl::onQVEnter() {
    constexpr float kCorner = 45;
    const Size view = size();
    guildbackBtn = add<qvButton>(
        Vec2{view.w - kCorner, view.h - kCorner},
        ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = [this] { closeSelf(); }});
    guildbackBtn->setZ(100);
    content_ = place<Node>(*this, {view.w / 2, view.h / 2}, kByMiddle);
    content_->setSize(kContent);
    patterns_ = content_->add<Node>();
    patterns_->setZ(2);
    place<Sprite>(*patterns_, {0, kContent.h}, kByTopLeft, "cardBg/card_bg_pat_1.png");
    place<Sprite>(*patterns_, {kHeroHalf.w, 0}, kByBottomRight, "cardBg/card_bg_pat_2.png");
    patterns_->setVisible(false);
    heroSwitch_ = place<HeroSwitchCtrl>(
        *content_, {kHeroHalf.w / 2, kContent.h - kSwitch}, kByMiddle, heroes_, [this] { showTab(); });
    heroSwitch_->setZ(3);
    heroSwitch_->setVisible(false);
    addTabs();

    scope().on(eventSys::NAME_CARDDATA, [this](const Value& change) { heroChanged(change); });
    scope().on(eventSys::NAME_HEROFUNCTION_VISIBLE, [this](const Value& wanted) {
        const bool visible = wanted["VISIBLE"].is(1);
        customLayerVisible = !visible;
        setVisible(visible);
    });
    scope().on(eventSys::QUALITY_EVENT, [this](const Value& event) { showAptitude(event["data"]); });
}

void HeroFunctionCtrl::addTabs() {
    constexpr float kBeyondEdge = 35;
    tabBtn_ = place<qvTab>(
        *this, {size().w + kBeyondEdge, size().h / 2}, kByRight,
        TabOptions{
            .textArray = {I18N("装 备"), I18N("升 级"), I18N("进 阶"), I18N("技 能"), I18N("资 质")},
            .callback = [this](int tab) { selectTab(tab); },
            .spaceY = 20,
            .normalPath = "home/btn_bl_0.png",
            .selectPath = "home/btn_bl_1.png",
            .selOffx = -30,
            .offset = {-8, 0}});
    for (qvButton* button : tabBtn_->getButtonArray()) button->showRedDot(0, {.offset = {-132, -18}});
}

void HeroFunctionCtrl::topCallback() {
    customLayerVisible = false;
    setVisible(true);
}

Value HeroFunctionCtrl::getCurHeroData() const { return heroSwitch_ ? heroSwitch_->getCurHeroData() : Value(); }
void HeroFunctionCtrl::updateHeroData(const Value& hero) { heroSwitch_->updateHeroData(hero); }

// Tabs --------------------------------------------------------------------------------------------------------------

void HeroFunctionCtrl::showJumpPage(int tab, const Value&) {
    if (tabBtn_) tabBtn_->setSelectTabIndex(tab);
}

void HeroFunctionCtrl::selectTab(int tab) {
    tabTag_ = tab;
    closeEquipment();
    showTab();
}

std::unique_ptr<HeroTab> HeroFunctionCtrl::createTab(const Value& hero) {
    switch (tabTag_) {
        case kLevel:
            return std::make_unique<LevelTab>(*this, hero);
        case kStars:
            return std::make_unique<StarTab>(*this, hero);
        case kSkills:
            return std::make_unique<SkillTab>(*this, hero);
        case kAptitude:
            return std::make_unique<AptitudeTab>(*this, hero);
        default:
            return std::make_unique<EquipTab>(*this, hero);
    }
}

void HeroFunctionCtrl::showTab(const Value& data) {
    if (tabTag_ == 0) return;
    const Value hero = getCurHeroData();
    if (!hero["bid"].present()) return closeSelf();  // the last one has been used up
    if (shown_) shown_->remove();
    shown_ = content_->add(createTab(hero));
    showRedDot(hero["remind"]);
    shown_->show(data);
    patterns_->setVisible(hero["super"].num() == 1);
    heroSwitch_->setPosition({kHeroHalf.w / 2, kContent.h - (tabTag_ == kSkills ? kSwitchOverSkills : kSwitch)});
    heroSwitch_->setVisible(true);
}

void HeroFunctionCtrl::showAptitude(const Value& data) {
    if (!tabBtn_) return;
    tabTag_ = kAptitude;
    tabBtn_->setSelectTabIndexNotCallBack(kAptitude);
    closeEquipment();
    showTab(data);
}

void HeroFunctionCtrl::showRedDot(const Value& remind) {
    if (!remind.present()) return;
    for (std::size_t i = 0; i < kReminders.size(); ++i)
        tabBtn_->getButtonArray()[i]->updateRedDot(remind[kReminders[i]].integer());
}

// What happens to heroes --------------------------------------------------------------------------------------------

void HeroFunctionCtrl::train(const Value& hero, std::string_view path, const Value& parm, std::string_view card) {
    const auto changed = [page = Weak<HeroFunctionCtrl>(this), tab = tabTag_, card,
                          bid = hero["bid"]](const Value& reply) {
        const Value data = reply["data"];
        const Value now = !card.empty() ? data[card] : page ? page.get()->heroSwitch_->heroWith(bid) : Value();
        if (now.present()) announceHero(now, Value{{"tab", tab}, {"data", data}, {"up_msgs", data["up_msgs"]}});
    };
    sendForGood(path, parm, changed, {}, {.oneAtATime = true});
}

void HeroFunctionCtrl::heroChanged(const Value& change) {
    const Value hero = change["CARDDATA"], details = change["EXTDATA"];
    if (!hero.present() || !heroSwitch_) return;
    const Value before = getCurHeroData()["bid"];
    heroSwitch_->updateHeroData(hero, details["data"]["stuff_bid"]);
    if (!shown_ || !before.sameText(hero["bid"])) return;
    showRedDot(hero["remind"]);
    if (!details["keepEquipSuitView"].is(1)) closeEquipment();
    // An answer to another tab says nothing that this one could draw; screens of equipment name no tab.
    if (details["tab"].is(tabTag_) || (tabTag_ == kEquip && !details["tab"].present()))
        shown_->heroChanged(hero, details);
    else
        showTab();
}

// Over the left half ------------------------------------------------------------------------------------------------

std::unique_ptr<Node> HeroFunctionCtrl::createStage(const Value& hero) {
    return std::make_unique<HeroStage>(hero, [this, hero] {
        if (details_) return;
        details_ = Weak<Node>(content_->add<HeroDetailCtrl>(hero));
        details_.get()->setZ(5);
    });
}

void HeroFunctionCtrl::showEquipment(const Value& piece) {
    closeEquipment();
    auto* shown =
        content_->add<EquipDetailCtrl>(*this, piece, getCurHeroData(), heroSwitch_->getHeroSwitchData(), [this] {
            if (shown_) shown_->detailClosed();
        });
    shown->setZ(5);
    equipment_ = Weak(shown);
}

void HeroFunctionCtrl::closeEquipment() {
    if (equipment_) equipment_.get()->remove();
}

Node* HeroFunctionCtrl::getTaskButton(int step, const Value& task) {
    if ((step == taskSys::HeroFunctionCtrl_SELTYPE_ID || step == kTab) && tabBtn_) {
        const int tab = step == kTab ? kLevel : task["type"].integer(1);  // one that is open needs no touch
        return tab >= 1 && tab <= kAptitude && tab != tabTag_
                   ? tabBtn_->getButtonArray()[static_cast<std::size_t>(tab - 1)]
                   : nullptr;
    }
    const Value goal = task["target"];
    const bool strengthens = goal.is(taskSys::EquipFunctionCtrl_QH_ID) || goal.is(taskSys::EquipFunctionCtrl_YJQH_ID);
    if (step == taskSys::HeroFunctionCtrl_EQUIP_DO_ID && strengthens) step = taskSys::EquipFunctionCtrl_QH_ID;
    if (step == taskSys::HeroFunctionCtrl_EQUIP_DO_ID) return equipment_ ? equipment_.get()->starButton() : nullptr;
    if (step == taskSys::EquipFunctionCtrl_QH_ID) return equipment_ ? equipment_.get()->upgradeButton() : nullptr;
    if (Node* button = shown_ ? shown_->getTaskButton(step, task) : nullptr) return button;
    return BaseCtrl::getTaskButton(step, task);
}

}  // namespace qv
