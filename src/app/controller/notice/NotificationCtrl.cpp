#include "app/controller/notice/NotificationCtrl.h"

#include "app/controller/notice/ClientWorldNotifyCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

struct AlarmLook {
    NoticeKind kind;
    const char *button, *animation, *flash;
    bool* silenced;
};

namespace {

const AlarmLook kAttack{
    NoticeKind::Warning, "home/btn_zc_tz.png", "animation/home/ani_home_zc.plist", "animation/home/zc_tb_00.png",
    &PK_SOS};
const AlarmLook kScouts{
    NoticeKind::Warning, "home/btn_zc_tz.png", "animation/home/ani_home_jg.plist", "animation/home/jg_tb_00.png",
    &PK_SOS};
const AlarmLook kHelp{
    NoticeKind::Support, "home/btn_yunshu_tz.png", "animation/home/ani_res_green.plist", "animation/home/zy_tb_00.png",
    &RES_SOS};

// Only these values say anything; all others leave things as they are.
void take(int& state, const Value& told, int most) {
    for (int value = 0; value <= most; ++value)
        if (told.is(value)) state = value;
}

}  // namespace

NotificationCtrl::NotificationCtrl() : BaseCtrl("NotificationCtrl") {
    update();
    for (const auto event : {eventSys::USER_ATT_EVENT, eventSys::USER_RES_EVENT})
        scope().on(event, [this](const Value&) { update(); });
}

void NotificationCtrl::update() {
    take(warning_, USER_DATA["war_warning"], 2);
    take(support_, USER_DATA["war_support"], 1);
    const AlarmLook* look = warning_ == 2 ? &kAttack : warning_ == 1 ? &kScouts : support_ == 1 ? &kHelp : nullptr;
    if (look == look_) return;  // he may be pressing its button
    look_ = look;
    showAlarm();
}

void NotificationCtrl::showAlarm() {
    if (alarm_) alarm_->remove();
    alarm_ = look_ ? add<Node>() : nullptr;
    if (!alarm_) return;
    constexpr Vec2 kButton{55, 200};
    if (!*look_->silenced) {
        auto* flash = place<Sprite>(*alarm_, {size().w / 2, size().h / 2}, kByMiddle, look_->flash);
        flash->setSize(size());
        flash->setOpacity(0);
        flash->run(forever(seq(fadeIn(0.4), fadeOut(0.4))));
    }
    alarm_->add<qvButton>(
        kButton,
        ButtonOptions{.normalPath = look_->button, .isScale = false, .clickCallback = [this] { openNotices(); }});
    Node* icon = place<Sprite>(*alarm_, kButton, kByMiddle);
    icon->run(forever(playFrames(look_->animation)));
}

// Another alarm may show by the time he silences this one.
void NotificationCtrl::openNotices() {
    const auto silence = [layer = Weak<NotificationCtrl>(this), silenced = look_->silenced] {
        *silenced = true;
        if (layer) layer.get()->showAlarm();
    };
    gqvLayerManager().push(std::make_unique<ClientWorldNotifyCtrl>(look_->kind, silence));
}

}  // namespace qv
