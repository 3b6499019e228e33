#include "app/message/award/AwardParts.h"

#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

std::unique_ptr<Node> turningLight(float degrees) {
    auto light = std::make_unique<Sprite>("fight/fight_result_light.png");
    light->run(forever(rotateBy(degrees, 2)));
    return light;
}

std::unique_ptr<Node> hemmedBand() {
    constexpr Rect kDrawn{0, 0, 1136, 230};
    return qvdisplay::scale9BgCustom("home/bg_zb.png", kDrawn, {450, 95, 10, 10}, {Stage::get().view().w, kDrawn.h});
}

std::unique_ptr<Node> awardItem(const Value& award) {
    constexpr Size kSize{94, 148};
    constexpr float kText = 13;  // middle of the texts, from the edges
    constexpr float kName = 150;
    auto item = std::make_unique<Node>();
    item->setSize(kSize);
    auto face = std::make_unique<FaceButton>(award);
    face->setNumVisibleMethod(false);
    place(*item, std::move(face), {kSize.w / 2, kSize.h / 2});
    const int quality = award["sort"].integer();
    fit(*place(
            *item, qvdisplay::createNicknameLabel(quality, award["name"], gameSys::fontSize18),
            {kSize.w / 2, kSize.h - kText}),
        kName);
    const std::string below = award["type"].is(faceKind::kHero) ? I18N("资质 ") + award["qty"].text()
                                                                : I18N("数量") + " " + award["num"].text("0");
    place(*item, qvdisplay::newLabel2(below, gameSys::fontSize18), {kSize.w / 2, kText});
    return item;
}

}  // namespace qv
