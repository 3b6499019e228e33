#include "app/sdk/qv/LoadingIcon.h"

#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace qv {

LoadingIcon::LoadingIcon() {
    const Size view = Stage::get().view();
    setSize(view);
    touches_ = onTouch({.swallow = false, .began = [](const Touch&) { return true; }});
    indicator_ = add<Sprite>();
    indicator_->setPosition({view.w / 2, view.h / 2});
    indicator_->setVisible(false);
}

void LoadingIcon::startAni() {
    stopAni();
    run(seq(wait(0.3), call([this] {
                indicator_->setVisible(true);
                indicator_->run(forever(playFrames("ico_loading.plist", 0.1)));
                setSwallow(touches_, true);
            })));
}

void LoadingIcon::stopAni() {
    stopActions();
    indicator_->stopActions();
    indicator_->setVisible(false);
    setSwallow(touches_, false);
}

}  // namespace qv
