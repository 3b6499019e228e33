#include "app/manager/qvTransitSceneManager.h"

#include "app/constant/gameSys.h"
#include "app/view/scene/QVScene.h"
#include "engine/Sprite.h"

namespace qv {

namespace {

constexpr double kFade = 0.8;

Node* curtain(QVScene& scene, int opacity) {
    auto* white = scene.add<ColourBox>(kWhite, scene.size());
    white->setZ(gameSys::kUI_ZORDER_LOADING_88888 + 1);
    white->setOpacity(opacity);
    white->onTouch({.began = [](const Touch&) { return true; }});
    return white;
}

}  // namespace

void playEntering(QVScene& old, std::function<void()> done) {
    curtain(old, 0)->run(seq(fadeIn(kFade), call(std::move(done))));
}

void playExiting(QVScene& fresh) { curtain(fresh, 255)->run(seq(fadeOut(kFade), removeSelf())); }

}  // namespace qv
