#include "app/parts/army/SoldierTile.h"

#include "app/message/qvTipManager.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

// The body would show it on a plate of its own.
Value withoutInfo(const Value& kind) {
    Value look = kind.copy();
    look.erase("info");
    return look;
}

}  // namespace

SoldierTile::SoldierTile(const Value& kind, const std::string& line, Callback<> tapped, Node* boxNode)
    : SoldierBody(
          withoutInfo(kind), [tapped] { tapped(); }, boxNode) {
    constexpr float kText = 86, kSign = 40;  // the middle of the texts, and where the sign beside them ends
    const Size box = size();
    band_ = place<ColourBox>(*this, {6, 6}, kByBottomLeft, Colour{10, 16, 22, 170}, Size{box.w - 12, 46});
    const float room = 2 * (kText - kSign);
    fit(*place(*band_, qvdisplay::newLabel2(line, gameSys::fontSize16), {kText, 34}), room);
    fit(*place(
            *band_, qvdisplay::createNicknameLabel(kind["sort"].integer(), kind["name"], gameSys::fontSize18),
            {kText, 13}),
        room);
    place<Sprite>(*band_, {20, 22}, kByMiddle, "cardBg/arm_" + std::to_string(kind["army_type"].integer()) + ".png");
    add<qvButton>(
        Vec2{box.w - 22, box.h - 22}, ButtonOptions{
                                          .normalPath = "home/btn_info.png",
                                          .scale = 0.75f,
                                          .boxNode = boxNode,
                                          .clickCallback = [kind](qvButton& button) {
                                              gqvTipManager().showTips(button, kind, qvTipManager::SOLDDIERTIPSTYPE);
                                          }});
    frame_ = place<Sprite>(*this, {box.w / 2, box.h / 2}, kByMiddle, "home/bg_chose_big.png");
    frame_->setVisible(false);
}

void SoldierTile::setChosen(bool chosen) { frame_->setVisible(chosen); }

void SoldierTile::lock(const Value& reason) {
    const Vec2 middle{size().w / 2, size().h / 2};
    for (const auto& part : children())
        if (part.get() != band_) qvdisplay::lockNode(*part);
    place<Sprite>(*this, middle + Vec2{0, 18}, kByMiddle, "home/lock.png");
    place(*this, qvdisplay::newLabel2(reason, gameSys::fontSize16, gameSys::yellowColor), middle - Vec2{0, 14});
}

}  // namespace qv
