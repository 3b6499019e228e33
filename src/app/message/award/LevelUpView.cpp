#include "app/message/award/LevelUpView.h"

#include "app/message/award/AwardParts.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "app/sound/qvSoundManager.h"
#include "constant/gameSys.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

std::unique_ptr<Node> createRows(const Value& rows, Size size) {
    constexpr float kRow = 20, kStep = 40;
    std::unique_ptr<Node> box = qvdisplay::createScale9Back1(size);
    const auto count = static_cast<float>(rows.size());
    float y = (size.h + kStep * (count - 1)) / 2;
    for (std::size_t i = 0; i < rows.size(); ++i, y -= kStep) {
        const Value row = rows.at(i);
        const auto text = [&](const Value& value, float x, Colour colour = gameSys::WhiteColor) {
            place(*box, qvdisplay::newLabel2(value, kRow - 2, colour), {x, y});
        };
        text(row["title"], 70, gameSys::darkColor);
        text(row["old"], 170);
        if (!row["new"].present()) continue;
        place(*box, std::make_unique<Sprite>("home/arrow_2.png"), {210, y});
        text(row["new"], 262, gameSys::greenColor);
    }
    return box;
}

}  // namespace

LevelUpView::LevelUpView(const Value& levelUp, std::function<void()> closed) : closed_(std::move(closed)) {
    const Size view = Stage::get().view();
    const Vec2 middle{view.w / 2, view.h / 2};
    setSize(view);
    const auto close = [this] {
        remove();
        if (closed_) closed_();
    };
    add<ColourBox>(Colour{0, 0, 0, 100}, view);
    add<qvButton>(middle, ButtonOptions{.size = view, .isScale = false, .silent = true, .clickCallback = close});
    Node* panel = place(*this, createPanel(levelUp), middle);
    panel->setScale(0);
    panel->run(seq(
        call([] { gqvSoundManager().playEffect(qvSoundManager::kEFFECT_UPGRADE); }), scaleTo(1, 0.3, ease::backOut)));
}

std::unique_ptr<Node> LevelUpView::createPanel(const Value& levelUp) const {
    constexpr Size kRows{365, 150};
    auto panel = std::make_unique<Sprite>("fight/upgrade_bg.png");
    const Size size = panel->size();
    place(*panel, turningLight(), {size.w / 2, size.h - 20})->setZ(-1);
    place(*panel, std::make_unique<Sprite>("fight/upgrade_text.png"), {size.w / 2, size.h - 12});
    place(*panel, createRows(levelUp["data"], kRows), {size.w / 2, size.h / 2 + 10});
    fit(*place(
            *panel, qvdisplay::newLabel2(levelUp["info"], gameSys::fontSize18, gameSys::darkColor), {size.w / 2, 55}),
        size.w - 40);
    return panel;
}

void showLevelUp(Node& owner) {
    constexpr const char* kName = "levelUp";
    if (!LEVEL_UP["data"].present() || owner.child(kName)) return;
    auto* view = owner.add<LevelUpView>(LEVEL_UP, [] { tables::levelUpSeen(); });
    view->setName(kName);
    view->setAnchor(kByMiddle);
    view->setPosition({owner.size().w / 2, owner.size().h / 2});
    view->setZ(100);
}

void celebrateLevels(BaseCtrl& page) {
    constexpr double kLook = 0.1;
    page.scope().every(kLook, [&page] {
        if (!LEVEL_UP["data"].present() || !page.running() || isCovered(page)) return;
        auto* view = page.parent()->add<LevelUpView>(LEVEL_UP, [] { tables::levelUpSeen(); });
        view->setZ(gameSys::kUI_ZORDER_AWARD_22222);
    });
}

}  // namespace qv
