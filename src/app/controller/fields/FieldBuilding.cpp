#include "app/controller/fields/FieldBuilding.h"

#include "app/parts/QueueView.h"
#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/AniSprite.h"
#include "kit/Place.h"
#include "kit/face/Plates.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr double kFrame = 0.1;

std::string pictureOf(const Value& record) { return "home/res_icon_" + record["ico"].text() + ".png"; }

}  // namespace

FieldBuilding::FieldBuilding(const Value& record, const std::string& plot, Node* boxNode, std::function<void()> tapped)
    : record_(record) {
    button_ = add<qvButton>(
        Vec2{}, ButtonOptions{
                    .normalPath = pictureOf(record),
                    .swallowTouches = false,
                    .boxNode = boxNode,
                    .isScale = false,
                    .isLight = true,
                    .clickCallback = std::move(tapped)});
    button_->setIgnoreOpacityEnable(true);
    setSize(button_->size());
    button_->setPosition({size().w / 2, size().h / 2});
    addLife();
    auto* work = place<QueueBar>(*this, {size().w / 2, size().h - 22}, kByMiddle);
    work->followWork(std::string(gameSys::kBUILD_QUEUE_TYPE1), record["build_id"].text() + "_" + plot);
    work->setScale(0.5f, 0.8f);
    place<Sprite>(*work, {-20, work->size().h / 2}, kByMiddle, "home/ico_building.png")->setScale(1.4f, 0.9f);
    badge_ = place<LevelBadge>(*this, {44, size().h - 54}, kByMiddle);
    badge_->setScale(0.8f);
    show(record);
}

// People at their work; in the sawmill's yard young trees sway.
void FieldBuilding::addLife() {
    struct Workers {
        int building;
        const char* picture;
        Vec2 place;
    };
    constexpr Workers kWorkers[] = {
        {13, "tkc", {137, 62}}, {15, "hmc", {118, 52}}, {16, "csc", {118, 52}}, {17, "myc", {118, 52}}};
    for (const Workers& workers : kWorkers)
        if (record_["build_id"].is(workers.building))
            place(
                *this,
                newAniSprite(
                    "animation/resBuiding/ani_resBuiding_" + std::string(workers.picture) + ".plist",
                    {.frameTime = kFrame, .opacity = 255}),
                workers.place)
                ->setScale(0.7f);
    constexpr int kSawmill = 14;
    constexpr double kSway = 0.9;
    if (!record_["build_id"].is(kSawmill)) return;
    for (const Vec2 root : {Vec2{30, 66}, Vec2{52, 48}, Vec2{150, 46}, Vec2{172, 62}})
        place<Sprite>(*this, root, kByBottom, "animation/resBuiding/straw_ico.png")
            ->run(forever(seq(rotateTo(10, kSway, ease::inOut), rotateTo(-15, kSway, ease::inOut))));
}

void FieldBuilding::show(const Value& record) {
    record_ = record;
    button_->setNormalTexture(pictureOf(record));
    badge_->setLevel(record["level"]);
}

void FieldBuilding::celebrate() {
    auto* light = place<Sprite>(*this, {size().w / 2, 20}, kByBottom);
    light->setZ(10);
    light->run(seq(playFrames("animation/resBuiding/ani_buiding_sj.plist", kFrame), removeSelf()));
}

}  // namespace qv
