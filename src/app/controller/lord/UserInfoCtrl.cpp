#include "app/controller/lord/UserInfoCtrl.h"

#include "app/controller/lord/ChronicleView.h"
#include "app/controller/lord/LordArtifacts.h"
#include "app/controller/lord/LordView.h"
#include "app/controller/lord/TerritoryView.h"
#include "app/navigation/Screens.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/main.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvTab.h"

namespace qv {

namespace {

constexpr Size kContent{800, 500}, kView{455, 460}, kFrame{308, 460};
constexpr Vec2 kViewMiddle{kContent.w - kView.w / 2 - 16, kContent.h / 2};
constexpr float kLeftMiddle = (kContent.w - kView.w - 16) / 2;
enum Tab { kLord = 1, kTerritory, kChronicle, kArtifacts };

}  // namespace

UserInfoCtrl::UserInfoCtrl(int firstTab) : TabPopup("UserInfoCtrl") {
    const Window window = setTabs(
        {I18N("领主信息"), I18N("领地信息"), I18N("更多信息"), I18N("神 器")},
        {.title = I18N("个人信息"), .tabs = {.defaultTag = firstTab}});
    content_ = window.content;
    addPortrait();
    addSettings(*window.window);
    bindRedDots(scope(), {{window.tabs->getButtonArray()[kArtifacts - 1], gameSys::kREDDOT_SENIOR_EQUIP}});
    artifacts_ = place(
        *content_, std::make_unique<LordArtifacts>(*this, [this] { openInstead("HeadIconCtrl"); }), {kLeftMiddle, 28},
        kByBottom);
    scope().on(eventSys::SENIOR_EQUIP_REFRESH, [this](const Value&) {
        if (tab() == kTerritory) onTab(kTerritory, false);  // an artifact may make his fields yield more
    });
}

// Lords with wide cloaks are cut at the frame.
void UserInfoCtrl::addPortrait() {
    constexpr float kRim = 4, kFeet = 32;
    const Vec2 middle{kLeftMiddle, kContent.h / 2};
    place(*content_, qvdisplay::createScale9Back10(kFrame), middle);
    auto* inside = place(*content_, std::make_unique<Clip>(Size{kFrame.w - 2 * kRim, kFrame.h - 2 * kRim}), middle);
    const std::string picture = "register/lz_" + USER_DATA["face"]["ico"].text() + ".png";
    place(*inside, std::make_unique<Sprite>(picture), {inside->size().w / 2, kFeet}, kByBottom)->setScale(0.9f);
}

void UserInfoCtrl::addSettings(Node& window) {
    const auto button = [&](const char* picture, float y, std::function<void()> open) {
        window.add<qvButton>(Vec2{4, y}, ButtonOptions{.normalPath = picture, .clickCallback = std::move(open)});
    };
    button("home/home_btn_48.png", 430, [this] { openInstead("UserSettingsCtrl"); });
    button("home/home_btn_49.png", 360, [this] {
        const Value address = SYSTEM_DATA["affiche_url"];
        address.text().empty() ? closeSelf() : openInstead("AnnouncementView", address);
    });
}

// The settings take this page's place: whoever closes them is back in the city. It must not come up in between, or the
// tutorial's hand would point through them.
void UserInfoCtrl::openInstead(const std::string& screen, const Value& arguments) {
    pushScreen(screen, arguments);
    closeSelf();
}

void UserInfoCtrl::askAnew() {
    artifacts_->requestWorn();
    onTab(tab(), false);
}

void UserInfoCtrl::topCallback() { artifacts_->cameBack(); }

void UserInfoCtrl::onTab(int tab, bool) {
    if (view_) view_->remove();
    view_ = nullptr;
    switch (tab) {
        case kLord:
            return show(std::make_unique<LordView>(kView, [this] { openInstead("RenameCtrl"); }));
        case kTerritory:
            return ask(serverApi::main_master_manor_info, {}, [this](const Value& data) {
                show(std::make_unique<TerritoryView>(kView, data["list"]));
            });
        case kChronicle:
            return ask(serverApi::main_master_more_info, {}, [this](const Value& data) {
                show(chronicleView(kView, data["list"]));
            });
        default:
            return show(artifacts_->createBag(kView));
    }
}

void UserInfoCtrl::show(std::unique_ptr<Node> view) {
    view_ = content_->add<Node>();
    place(*view_, qvdisplay::createScale9Back2(kView), kViewMiddle);
    place(*view_, std::move(view), kViewMiddle);
}

}  // namespace qv
