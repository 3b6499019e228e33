#include "app/controller/welcome/RegisterCtrl.h"

#include <algorithm>

#include "app/controller/welcome/RoleView.h"
#include "app/sound/qvSoundManager.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {
namespace {

constexpr float kStageHeight = 640;
constexpr Colour kRod[] = {{59, 33, 13}, {242, 203, 108}, {255, 243, 196}, {201, 143, 56}, {59, 33, 13}};  // of brass

struct Side {
    const char *picture, *name;
    std::vector<const char*> animations;  // while it is the chosen one
};

Side sideOf(int race) {
    if (race == gameSys::kRACE_HUMAN)
        return {"register/choose_side_4.png", "register/btn_wd_0.png", {"animation/home/human_ani.plist"}};
    return {
        "register/choose_side_3.png",
        "register/btn_wd_1.png",
        {"animation/home/nodie_ani.plist", "animation/home/zc_bscm_ani.plist", "animation/home/zc_bsxr_ani.plist",
         "animation/home/zc_bsq_ani.plist"}};
}

}  // namespace

RegisterCtrl::RegisterCtrl(const Value& login)
    : PageCtrl("RegisterCtrl"),
      portraits_(login["ico"]),
      random_(static_cast<std::uint64_t>(Loop::get().clock.wallMs())) {
    isResult = true;  // the login page has gone for it
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_Register);
    createChoseRaceView();
}

void RegisterCtrl::createChoseRaceView() {
    stage_ = add<Node>();
    const float scale = size().h / kStageHeight;
    stage_->setSize({size().w / scale, kStageHeight});
    stage_->setScale(scale);
    Sprite* const borders[] = {
        place<Sprite>(*this, {size().w / 2, size().h}, kByTop, "register/choose_side_1.png"),
        place<Sprite>(*this, {size().w / 2, 0}, kByBottom, "register/choose_side_2.png")};
    for (Sprite* border : borders) border->setScale(size().w / border->size().w, 1);
    choseRace(random_.randNumber(2) + 1);
    add<qvButton>(
        Vec2{size().w / 2, 45},
        ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("确 定"), .clickCallback = [this] {
                          createChoseRoleView();
                      }});
}

void RegisterCtrl::choseRace(int race) {
    if (race == selRaceId_) return;
    selRaceId_ = race;
    if (sides_) sides_->remove();
    sides_ = stage_->add<Node>();
    addRace(gameSys::kRACE_HUMAN);
    addRace(gameSys::kRACE_NODIE);
    const float middle = stage_->size().w / 2;
    for (std::size_t i = 0; i < std::size(kRod); ++i)
        sides_->add<ColourBox>(kRod[i], Size{2, kStageHeight})
            ->setPosition({middle - static_cast<float>(std::size(kRod)) + 2 * static_cast<float>(i), 0});
}

// Each race has its half of the stage.
void RegisterCtrl::addRace(int race) {
    const Side side = sideOf(race);
    const bool isLeft = race == gameSys::kRACE_HUMAN, isChosen = race == selRaceId_;
    const Size half{stage_->size().w / 2, kStageHeight};
    auto* place = sides_->add<Clip>(half);
    place->setPosition({isLeft ? 0 : half.w, 0});
    auto* button = place->add<qvButton>(
        Vec2{half.w / 2, half.h / 2},
        ButtonOptions{
            .normalPath = side.picture, .isScale = false, .touchBeginCallback = [this, race] { choseRace(race); }});
    button->setIgnoreOpacityEnable(true);
    button->setScale(std::max(1.0f, half.w / std::max(button->size().w, 1.0f)));  // covers wide screens too

    constexpr Vec2 kSpots[] = {{0.5f, 0.5f}, {0.1f, 0.26f}, {0.9f, 0.26f}, {0.24f, 0.22f}};  // shares of the half
    for (std::size_t i = 0; isChosen && i < side.animations.size(); ++i) {
        auto* moving = place->add<Sprite>();
        moving->setPosition({half.w * kSpots[i].x, half.h * kSpots[i].y});
        moving->run(forever(playFrames(side.animations[i], 0.1)));
    }
    button->setDarkEnabled(!isChosen);
    for (const char* picture : {"register/yy.png", side.name})  // the name on its shadow
        place->add<Sprite>(picture)->setPosition({half.w / 2, 150});
}

void RegisterCtrl::createChoseRoleView() {
    const Value portraits = portraits_[std::to_string(selRaceId_)];
    add<RoleView>(*this, selRaceId_, portraits, static_cast<std::size_t>(random_.randNumber(4)));
}

}  // namespace qv
