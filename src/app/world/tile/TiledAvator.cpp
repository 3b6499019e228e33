#include "app/world/tile/TiledAvator.h"

#include <algorithm>

#include "app/world/MapPlates.h"
#include "app/world/March.h"
#include "constant/tiledSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace tiledState;

namespace {

constexpr float kPlateY = 30;
constexpr const char *kLightBehind = "world/city_state_ani_6_1.plist", *kLightBefore = "world/city_state_ani_6_2.plist";

struct Light {  // of a blessed city: the one behind it is larger
    float behind, before, y;
};
Light lightOf(int level) {
    if (level <= 20) return {1.6f, 1, -10};
    if (level <= 34) return {2, 1.4f, -80};
    return {2.4f, 1.8f, -100};
}

}  // namespace

TiledAvator::TiledAvator(const Value& cell, Node* badges) : TiledBase(cell, badges) {
    showPicture(
        "world/city/city_" + cell["ico"].text("1") + "_" + std::to_string(std::clamp(cell["lev"].integer(1), 1, 60)) +
            ".png",
        {kWidth / 2, -kHeight / 2}, kByBottom);
    if (addBadge() && !cell["name"].text().empty()) addNamePlate();
    update();
}

void TiledAvator::addNamePlate() {
    auto name = qvdisplay::newLabel2(cell()["name"], 18);
    place(*badge_, createNameBand(name->size().w + 90), {kWidth / 2, kPlateY});
    name_ = place(*badge_, std::move(name), {kWidth / 2, kPlateY});
    addLevelInfo({kWidth / 2, kPlateY});
    placeNamePlate();
}

void TiledAvator::placeNamePlate() {
    name_->setText(cell()["name"].text());
    name_->setTextColour(getNameColor(cell()));
    level_->setPosition({kWidth / 2 - name_->size().w / 2 - 25, kPlateY});
}

void TiledAvator::update() {
    if (name_) placeNamePlate();
    showLastState();
    if (!stateOf(kBlessed).present()) {
        endState(kLightBehind);
        return endState(kLightBefore);
    }
    const Light light = lightOf(cell()["lev"].integer());
    if (auto* behind = addState(kBlessed, kLightBehind, {kWidth / 2, light.y}, kByBottom)) {
        behind->setScale(light.behind);
        behind->setZ(-1);
    }
    if (auto* before = addState(kBlessed, kLightBefore, {kWidth / 2, light.y}, kByBottom))
        before->setScale(light.before);
}

// Fire and shield share a place: the one listed last is seen, and the other once it is over.
void TiledAvator::showLastState() {
    int last = 0;
    for (const Value& entry : cell()["status_data"].rows())
        if (const int state = entry["status"].integer();
            (state == kShielded || state == kBurning) && stateOf(state).present())
            last = state;
    if (last == shown_) return;
    shown_ = last;
    if (effect_) effect_.get()->remove();
    if (last == kBurning)  // on the roofs
        effect_ = addState(last, "world/city_state_ani_4.plist", {kWidth / 2, kHeight / 2 - 25}, kByBottom);
    if (last == kShielded)
        effect_ = addState(last, "world/city_state_ani_3.plist", {kWidth / 2, kHeight / 2 + 20}, kByMiddle);
}

void TiledAvator::showAction(std::function<void()> done) {
    constexpr double kLate = 0.1, kFades = 0.3;
    setItemVisible(true);
    if (badge_) badge_->setVisible(false);
    for (const auto& part : children()) part->setVisible(part.get() == texture_);  // nothing burns yet
    texture_->setOpacity(0);
    const auto play = [this](const char* sheet) {
        auto* ring = place<Sprite>(*this, {kWidth / 2, 0}, kByMiddle);
        ring->setZ(-1);
        ring->setScale(1.6f);
        ring->run(seq(playFrames(sheet), qv::removeSelf()));
    };
    const double first = playFrames("world/city_show1_ani.plist").length();
    const double second = playFrames("world/city_show2_ani.plist").length();
    play("world/city_show1_ani.plist");
    run(
        seq(wait(first), call([play] { play("world/city_show2_ani.plist"); }), wait(kLate),
            on(texture_, fadeIn(kFades)), call([this] {
                if (badge_) badge_->setVisible(true);
                for (const auto& part : children()) part->setVisible(true);
            }),
            wait(std::max(0.0, second - kLate - kFades)), call([done = std::move(done)] {
                if (done) done();
            })));
}

}  // namespace qv
