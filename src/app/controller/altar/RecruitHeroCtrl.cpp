#include "app/controller/altar/RecruitHeroCtrl.h"

#include <algorithm>

#include "app/controller/altar/AltarPanel.h"
#include "app/guide/Guide.h"
#include "app/message/alert/Banners.h"
#include "app/message/qvTipManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/WayHome.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/recruit.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

// The server counts places, and an answer on its way may put somebody else there.
constexpr RequestOptions kInTurn{.oneAtATime = true};

}  // namespace

RecruitHeroCtrl::RecruitHeroCtrl() : PageCtrl("RecruitHeroCtrl") {
    actions_ = {
        .recruit = [this](const Value& offer, Recruit how) { recruit(offer, how); },
        .keep = [this](const Value& offer) { keep(offer); },
        .about = [this](const Value& hero, Node& figure) { showAbout(hero, figure); },
        .freeHero = [this](bool ready) { requestFreeHero(ready); }};
    addFixedParts();
    askAnew();
    scope().on(eventSys::KEY_SHOPBUY_EVENT, [this](const Value& purchase) { bought(purchase); });
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) {  // gems
        if (souls_) showSouls();
    });
}

void RecruitHeroCtrl::askAnew() {
    refreshed_ = false;
    ask(serverApi::recruit_hero_panel, {}, [this](const Value& panel) { take(panel); });
}

void RecruitHeroCtrl::addFixedParts() {
    const Size view = Stage::get().view();
    auto painting = qvdisplay::createFullScreenBitmapByName("home/jt_bg.png");
    if (painting->empty()) painting = qvdisplay::createFullScreenBitmapByName("home/home_bg.png");
    add(std::move(painting));
    altar_ = place<AltarPanel>(*this, {view.w / 2, 2}, kByBottom, [this] { refresh(); });
    const float foot = 140 + (view.h - 640) / 3, step = view.w / static_cast<float>(stations_.size());
    for (std::size_t i = 0; i < stations_.size(); ++i)
        stations_[i] = place<HeroStation>(*this, {step * (static_cast<float>(i) + 0.5f), foot}, kByBottom, actions_);
    addWayHome(*this);
    add<qvButton>(Vec2{view.w - 140, view.h - 45}, ButtonOptions{.normalPath = "home/btn_yu.png", .clickCallback = [] {
                                                                     pushScreen("RecruitHeroPreviewCtrl");
                                                                 }});
}

bool RecruitHeroCtrl::take(const Value& panel) {
    if (!panel["u_data"].present() || !panel["recruit_data"].present()) return false;
    panel_ = panel;
    altar_->show(panel_);
    showSouls();
    showOffers();
    showFreeHero();
    return true;
}

void RecruitHeroCtrl::showOffers() {
    const Value offers = panel_["recruit_data"];
    for (std::size_t i = 0; i < std::min(stations_.size(), offers.size()); ++i) {
        const Value offer = offers.at(i);
        if (refreshed_ && offer["status"].integer() == kOfferKept) continue;
        stations_[i]->showOffer(offer);
    }
}

void RecruitHeroCtrl::showFreeHero() {
    if (refreshed_) return;
    HeroStation& last = *stations_.back();
    if (const Value hero = panel_["recruit_free"]; hero.present())
        last.showFreeHero(hero);
    else
        last.clear();
}

// What the player owns of what heroes cost.
void RecruitHeroCtrl::showSouls() {
    constexpr float kFirst = 30, kStep = 155, kHeight = 50, kTop = 9, kNextRow = 56;
    constexpr Size kPlate{133, 38};
    if (souls_) souls_->remove();
    souls_ = add<Node>();
    souls_->setSize({kFirst + kStep * static_cast<float>(panel_["soul"].size()), kHeight + kTop});
    souls_->setPosition({0, Stage::get().view().h - souls_->size().h});
    const float top = souls_->size().h;
    const auto counter = [&](Vec2 corner, std::unique_ptr<Node> icon, const Value& amount) {
        Node* plate = place(*souls_, createAmountPlate(kPlate), {corner.x, corner.y - kHeight / 2}, kByLeft);
        place(*plate, std::move(icon), {-12, kPlate.h / 2}, kByLeft);
        place(*plate, qvdisplay::newLabel2(amount, gameSys::fontSize18), {kPlate.w - 10, kPlate.h / 2}, kByRight);
    };
    float x = kFirst;
    for (const Value& soul : panel_["soul"].rows()) {
        auto face =
            std::make_unique<FaceButton>(soul, FaceOptions{.noTips = true, .noBox = true, .touchStatus = false});
        face->setNumVisibleMethod(false);
        face->setScale(0.7f);
        counter({x, top - kTop}, std::move(face), soul["num"].text());
        x += kStep;
    }
    counter(
        {kFirst, top - kNextRow}, std::make_unique<Sprite>("home/ico_money_3.png"), USER_DATA["v_money3"].text("0"));
}

void RecruitHeroCtrl::recruit(const Value& offer, Recruit how) {
    refreshed_ = false;
    act(
        how == Recruit::ForSouls ? serverApi::do_recruit_hero : serverApi::recruit_do_recruit_free,
        {{"pos", offer["pos"]}}, [this](const Value& panel) { take(panel); }, {}, kInTurn);
}

void RecruitHeroCtrl::refresh() {
    const auto come = [this](const Value& panel) {
        constexpr double kBanner = 1;
        refreshed_ = true;
        spent_ = false;
        const bool announced = panel["role_s"].present();
        if (announced) alert::RecruitRoleTypeManager(panel["role_s"]);
        if (!take(panel)) return;

        const double after = announced ? kBanner : 0;  // nobody would see it behind the banner
        const Value offers = panel["recruit_data"];
        for (std::size_t i = 0; i < std::min(stations_.size(), offers.size()); ++i) {
            const int status = offers.at(i)["status"].integer();
            if (status == kOfferOpen || status == kOfferTaken) stations_[i]->arrive(after);
        }
    };
    act(
        serverApi::do_refresh_hero, {}, come, [this] { spent_ = true; }, kInTurn);
}

void RecruitHeroCtrl::keep(const Value& offer) {
    act(
        serverApi::recruit_recruit_hero_lock, {{"pos", offer["pos"]}, {"status", offer["status"]}},
        [this, cid = offer["cid"]](const Value& data) {
            const int status = data["status"].integer();
            for (Value row : panel_["recruit_data"].rows())
                if (row["cid"].sameText(cid)) row.set("status", status);
            for (HeroStation* station : stations_) {
                if (station->hero()["cid"].sameText(cid)) station->setStatus(status);
            }
        },
        {}, kInTurn);
}

void RecruitHeroCtrl::requestFreeHero(bool ready) {
    refreshed_ = false;
    act(
        ready ? serverApi::recruit_do_recruit_free_get : serverApi::recruit_do_recruit_free_cancel, {},
        [this](const Value& panel) { take(panel); }, {}, kInTurn);
}

void RecruitHeroCtrl::showAbout(const Value& hero, Node& figure) {
    askToShow(*this, serverApi::recruit_hero_tips, {{"cid", hero["cid"]}}, [figure = Weak(&figure)](const Value& data) {
        if (figure) gqvTipManager().showTips(*figure.get(), data, qvTipManager::kHeroSkillTips);
    });
}

void RecruitHeroCtrl::bought(const Value& purchase) {
    for (Value soul : panel_["soul"].rows())
        if (soul["ico"].sameText(purchase["info"]["cid"])) soul.set("num", purchase["mynum"].text());
    showSouls();
    const Value scrolls = panel_["refresh"]["own_num"]["cid"];
    if (scrolls.present() && scrolls.sameText(purchase["info"]["cid"]))
        altar_->showScrolls("x" + purchase["mynum"].text());
}

// The hero whom a task wants. While he is not on offer: the souls for which he would come, and the call for others.
Node* RecruitHeroCtrl::getTaskButton(int step, const Value& task) {
    const auto wanted = std::ranges::find_if(
        stations_, [&](const HeroStation* station) { return station->hero()["cid"].sameText(task["card_id"]); });
    const bool offered = wanted != stations_.end();
    if (step == kWanted) return offered ? (*wanted)->recruitButton() : nullptr;
    const bool callsOthers = task["card_id"].present() && !offered && !spent_;
    if (step == kLookAt) return callsOthers ? souls_ : nullptr;
    if (step == kRefresh) return callsOthers ? altar_->refreshButton() : nullptr;
    return PageCtrl::getTaskButton(step, task);
}

}  // namespace qv
