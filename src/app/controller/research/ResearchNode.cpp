#include "app/controller/research/ResearchNode.h"

#include "app/parts/QueueView.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/AniSprite.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Vec2 kMiddle{ResearchNode::kSide / 2, ResearchNode::kSide / 2};
enum Layer { kWork = -1, kContent = 1, kTime = 2, kFeast = 3 };

}  // namespace

ResearchNode::ResearchNode(const Value& record, Node* boxNode, std::function<void()> tapped) {
    setSize({kSide, kSide});
    const std::string picture = "cardTec/card_" + record["type"].text() + "_" + record["ico"].text() + "_face.png";
    button_ = add<qvButton>(
        kMiddle, ButtonOptions{
                     .normalPath = picture,
                     .scale = 1.28f,
                     .swallowTouches = false,
                     .boxNode = boxNode,
                     .clickCallback = std::move(tapped)});
    plate_ = place<Sprite>(*this, kMiddle, kByMiddle, "home/pa_btframe_1.png");
    plate_->setSize({118, 44});
    plate_->setZ(kTime);
    time_ = place(*plate_, qvdisplay::newLabel2("", fontSize18), {59, 22});
    show(record);
    scope().on(eventSys::NAME_QUENEDATA_COUNTDOWN, [this](const Value&) { refreshWork(); });
}

void ResearchNode::show(const Value& record) {
    record_ = record;
    const int level = record["level"].integer(), most = record["max_level"].integer();
    const bool open = record["is_open"].num() != 0, known = open && level > 0;
    button_->setDarkEnabled(!known);
    if (content_) content_->remove();
    content_ = add<Node>();
    content_->setZ(kContent);
    if (record["cond"].is(1)) place<Sprite>(*content_, {kSide - 25, kSide - 18}, kByMiddle, "home/ts_point_2.png");

    constexpr Vec2 kName{kMiddle.x, 15}, kLevel{kMiddle.x + 80, 15};
    place<Sprite>(*content_, kName, kByMiddle, "home/pa_btframe_1.png")->setScale(0.7f, 1);
    place(*content_, qvdisplay::newLabel2(record["name"], fontSize18, open ? yellowColor : whiteColor), kName);
    auto* badge = place<Sprite>(*content_, kLevel, kByMiddle, "cardBg/card_face_bg_stone_0_2.png");
    badge->setScale(0.4f);
    if (!known) qvdisplay::darkNode(*badge);
    place(
        *content_,
        qvdisplay::newLabel2(
            std::to_string(level) + "/" + std::to_string(most), fontSize18,
            level == most ? yellowColor
            : open        ? greenColor
                          : whiteColor),
        kLevel);
    refreshWork();
}

void ResearchNode::refreshWork() {
    const QueueView work = viewWork(kBUILD_QUEUE_TYPE4, record_["tree_id"]);
    const bool waits = !work.running && record_["status"].is(1);
    plate_->setVisible(work.running || waits);
    time_->setText(work.running ? qvdisplay::formatTime(work.left) : waits ? I18N("等待中") : "");
    if (work.running == static_cast<bool>(working_)) return;
    if (!work.running) return working_.get()->remove();
    auto* light = place(
        *this, newAniSprite("animation/kjt/ani_kjt_yjz.plist", {.frameTime = 0.1, .opacity = 255}),
        kMiddle + Vec2{-2, 5});
    light->setScale(1.4f);
    light->setZ(kWork);
    working_ = light;
}

void ResearchNode::celebrate() {
    constexpr double kFrame = 0.1;
    auto* feast = place<Sprite>(*this, kMiddle, kByMiddle);
    feast->setScale(1.5f);
    feast->setZ(kFeast);
    feast->run(seq(playFrames("animation/kjt/ani_kjt_yjwc.plist", kFrame), removeSelf()));
}

}  // namespace qv
