#include "app/controller/fields/BuildingChooser.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

namespace {

constexpr float kPanel = 290, kEntry = 182, kBetween = 222;

}  // namespace

BuildingChooser::BuildingChooser(const Value& kinds, std::function<void(const Value&)> chosen)
    : chosen_(std::move(chosen)) {
    const Size view = Stage::get().view();
    const Vec2 middle{view.w / 2, view.h / 2};
    setSize(view);
    add<qvButton>(
        middle, ButtonOptions{.size = view, .isScale = false, .silent = true, .clickCallback = [this] { remove(); }});
    Node* panel =
        place(*this, qvdisplay::scale9BgCustom("home/bg_zk.png", {}, {40, 30, 60, 30}, {view.w, kPanel}), middle);
    place(
        *panel, qvdisplay::newLabel2(I18N("选择建筑"), gameSys::fontSize24, gameSys::yellowColor2),
        {view.w / 2, kPanel - 36});
    float x = view.w / 2 - kBetween * (static_cast<float>(kinds.size()) - 1) / 2;
    for (const Value& kind : kinds.rows()) {
        addEntry(*panel, x, kind);
        x += kBetween;
    }
}

void BuildingChooser::addEntry(Node& panel, float middle, const Value& kind) {
    const auto choose = [this, kind] {
        remove();
        chosen_(kind);
    };
    auto* entry = panel.add<qvButton>(
        Vec2{middle, 27 + kEntry / 2}, ButtonOptions{
                                           .normalPath = "home/ac_btn_bg.png",
                                           .isScale9 = true,
                                           .scale9Rect = {30, 30, 40, 40},
                                           .scale9Size = {kEntry, kEntry},
                                           .clickCallback = choose});
    const Vec2 centre{kEntry / 2, kEntry / 2};
    auto* picture =
        place<Sprite>(*entry, centre + Vec2{0, 16}, kByMiddle, "home/res_icon_" + kind["ico"].text() + ".png");
    picture->setScale(0.72f);
    place(*entry, qvdisplay::newLabel2(kind["name"], gameSys::fontSize20), {kEntry / 2, 46});
    place<TimeNode>(*entry, {kEntry / 2, 22}, kByMiddle, kind["build_time"], 4.0f);
    entries_[kind["build_id"].text()] = entry;
}

qvButton* BuildingChooser::entry(const Value& buildId) const {
    const auto found = entries_.find(buildId.text());
    return found == entries_.end() ? nullptr : found->second;
}

}  // namespace qv
