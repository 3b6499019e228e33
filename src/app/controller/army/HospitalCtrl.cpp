#include "app/controller/army/HospitalCtrl.h"

#include <algorithm>

#include "app/controller/army/HospitalPopCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/QueueButton.h"
#include "app/parts/WayHome.h"
#include "app/player/PlayerTables.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/army.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/AniSprite.h"
#include "kit/Backs.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/ArmyBlock.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr std::size_t kInColumn = 3;
constexpr float kStrip = 600, kColumn = 200, kSlant = 50, kRow = 140;  // each row stands a little to the right
constexpr Vec2 kFirst{150, 390};
constexpr Size kBed{180, 90};
constexpr float kFigures = 0.75f;

std::string treatment() {  // under way
    const std::vector<Value> all = entriesOf(QUEUE_DATA[kBUILD_QUEUE_TYPE7]);
    return all.empty() ? "" : all.front()["id"].text();
}

}  // namespace

HospitalCtrl::HospitalCtrl() : PageCtrl("HospitalCtrl") {
    addFrame();
    askAnew();
    // Whoever is being treated, or healed, lies no longer here.
    scope().on(
        eventSys::NAME_QUENEDATA,
        [this](const Value&) {
            if (treatment() != treatment_) askAnew();
        },
        Hear::WhileShown);
}

void HospitalCtrl::askAnew() {
    treatment_ = treatment();
    ask(serverApi::army_cure_panel, {}, [this](const Value& data) { show(data); });
}

void HospitalCtrl::addFrame() {
    const Size view = Stage::get().view();
    constexpr float kHorizon = 0.671875f;  // so high it lies in the painting, and on every screen
    auto* painting = add(qvdisplay::createFullScreenBitmapByName("home/bz_zl.png"));
    painting->setAnchor({0.5f, kHorizon});
    painting->setPosition({view.w / 2, view.h * kHorizon});
    strip_ = place<ScrollView>(*this, {view.w / 2, view.h / 2}, kByMiddle, Size{view.w, kStrip}, Way::Horizontal);
    addPageTitle(*this, I18N("医疗所"));
    addWayHome(*this);
    add<QueueButton>(
        Vec2{55, view.h - 55}, std::string(kBUILD_QUEUE_TYPE7), [this] { openList(); }, "home/home_btn_25.png");
}

void HospitalCtrl::show(const Value& panel) {
    const Value troops = panel["armys_data"];
    strip_->inner().removeChildren();
    const std::size_t count = troops.size(), columns = (count + kInColumn - 1) / kInColumn;
    constexpr float kEnds = 200;  // what the first and the last column have to themselves
    strip_->setInnerSize({std::max(strip_->size().w, kEnds + kColumn * static_cast<float>(columns)), kStrip}, true);
    if (count == 0 && panel["info1"].present())
        place(
            strip_->inner(), qvdisplay::onBand(qvdisplay::newLabel2(panel["info1"], fontSize22)),
            {strip_->size().w / 2, kStrip / 2});
    for (std::size_t i = 0; i < count; ++i) {
        const auto column = static_cast<float>(i / kInColumn), row = static_cast<float>(i % kInColumn);
        addTroop(kFirst + Vec2{column * kColumn + row * kSlant, -row * kRow}, troops.at(i));
    }
}

void HospitalCtrl::addTroop(Vec2 middle, const Value& troop) {
    Node* bed = place<Node>(strip_->inner(), middle, kByMiddle);
    bed->setSize(kBed);
    const Vec2 centre{kBed.w / 2, kBed.h / 2};
    place<Sprite>(*bed, centre, kByMiddle, "home/bz_di_1.png")->setSize(kBed);
    if (troop["ico"].present()) {
        place<ArmyBlock>(*bed, centre + Vec2{0, -30}, kByBottom, Value(), troop)->setScale(kFigures);
        auto* plate = place<Sprite>(*bed, {centre.x + 22, -8}, kByMiddle, "home/pa_btframe_1.png");
        plate->setSize({190, 32});
        place<Sprite>(*plate, {16, 16}, kByMiddle, "cardBg/arm_" + troop["army_type"].text() + ".png")->setScale(0.8f);
        const Node* name = place(
            *plate, qvdisplay::createNicknameLabel(troop["sort"].integer(), troop["name"], fontSize18), {38, 16},
            kByLeft);
        place(
            *plate, qvdisplay::newLabel2("x" + troop["num"].text("0"), fontSize18), {44 + name->size().w, 16}, kByLeft);
    }
    Sprite* healing = place(
        *bed, newAniSprite("animation/home/ani_aramy_zl.plist", {.frameTime = 0.1, .opacity = 125}),
        centre + Vec2{0, 30});
    healing->setScale(0.8f);
    bed->add<qvButton>(
        centre,
        ButtonOptions{.size = Size{160, 100}, .swallowTouches = false, .boxNode = strip_, .clickCallback = [this] {
                          openList();
                      }});
}

void HospitalCtrl::openList() {
    gqvLayerManager().push(
        std::make_unique<HospitalPopCtrl>(scope().wrap([this](const Value& panel) { show(panel); })));
}

}  // namespace qv
