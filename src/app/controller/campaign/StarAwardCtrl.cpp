#include "app/controller/campaign/StarAwardCtrl.h"

#include "app/parts/award/PublicPopCtrl.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/award.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kStrip{460, 110};
constexpr Size kChest{110, 100};
constexpr int kReady = 2, kTaken = 3, kPictures = 3;

}  // namespace

StarAwardCtrl::StarAwardCtrl(const Value& data) : BaseCtrl("StarAwardCtrl"), stage_(data["stage"]) {
    setSize(kStrip);
    createView(data["star_award"]);
}

void StarAwardCtrl::createView(const Value& chests) {
    if (strip_) strip_->remove();
    strip_ = add<Node>();
    strip_->setSize(kStrip);
    const double stars = stage_["star"].num(), all = stage_["t_star"].num();
    constexpr Vec2 kBar{kStrip.w / 2 - 40, 40};
    place<Progress>(*strip_, kBar, kByMiddle, "home/load_num_2.png", "home/load_num_3.png", percent(stars, all));
    auto* sum = place<Sprite>(*strip_, {kStrip.w + 50, kBar.y}, kByMiddle, "stage/bg_xx.png");
    const Vec2 middle{sum->size().w / 2, sum->size().h / 2};
    place<Sprite>(*sum, middle - Vec2{34, 0}, kByMiddle, "home/star_1.png");
    place(
        *sum, qvdisplay::newLabel2(stage_["star"].text("0") + "/" + stage_["t_star"].text("0"), gameSys::fontSize18),
        middle + Vec2{12, 0});
    const int count = static_cast<int>(chests.size());
    for (int i = 0; i < count; ++i) {
        const Value chest = chests.at(i);
        const double share = all > 0 ? chest["t_star"].num() / all : (i + 1.0) / count;
        addChest(chest, i + 1, kStrip.w * static_cast<float>(share) - 40);
    }
}

void StarAwardCtrl::addChest(const Value& chest, int number, float x) {
    ButtonOptions look{.scale = 0.9f, .isScale = false, .clickCallback = [this, chest] { open(chest); }};
    if (number <= kPictures)
        look.normalPath = "stage/box_" + std::to_string(number) + (chest["status"].is(kTaken) ? "_2.png" : "_1.png");
    else
        look.size = kChest;  // can be opened all the same
    auto* button = strip_->add<qvButton>(Vec2{x, 66}, std::move(look));
    if (chest["status"].is(kReady)) {
        auto* glow = place<Sprite>(*button, {button->size().w / 2, button->size().h / 2}, kByMiddle);
        glow->setZ(-1);
        glow->setScale(1.7f);
        glow->run(forever(playFrames("animation/starAward/baoxiang1_ani.plist", 0.25)));
    }
    const std::string needed = chest["t_star"].text();
    const float right = x + 5 * (static_cast<float>(needed.size()) - 1);
    place(*strip_, qvdisplay::newLabel2(needed, gameSys::fontSize16), {right - 2, 14}, kByRight);
    place<Sprite>(*strip_, {right, 14}, kByLeft, "home/star_1.png")->setScale(0.7f);
}

void StarAwardCtrl::open(const Value& chest) {
    const Value parm{{"aid", chest["aid"]}, {"id", stage_["id"]}};
    askToShow(*this, serverApi::award_star_award_info, parm, [this, parm](const Value& award) {
        pushPublicPop(
            {.type = "StarAwardCtrl",
             .data = award,
             .id = parm["id"],
             .aid = parm["aid"],
             .title = I18N("副本奖励"),
             .claimed = scope().wrap([this](const Value& data) { createView(data["star_award"]); })});
    });
}

}  // namespace qv
