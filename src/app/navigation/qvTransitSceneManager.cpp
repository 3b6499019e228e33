#include "app/navigation/qvTransitSceneManager.h"

#include "app/navigation/QVScene.h"
#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"

namespace qv {

namespace {

constexpr double kFade = 0.8;
constexpr Size kFrame{213, 120};  // of the animations, which are stretched over the screen
constexpr float kTaller = 20;

// Lies over everything and takes every touch.
void addCurtain(QVScene& scene, int opacity, Action fade, const char* frames, std::function<void(Node&)> done) {
    auto* curtain = scene.add<Node>();
    curtain->setName(kCurtain);
    curtain->setSize(scene.size());
    curtain->setZ(gameSys::kUI_ZORDER_LOADING_88888 + 1);
    curtain->onTouch({.began = [](const Touch&) { return true; }});
    auto* white = curtain->add<ColourBox>(kWhite, scene.size());
    white->setOpacity(opacity);
    white->run(std::move(fade));
    auto* sprite = place<Sprite>(*curtain, {scene.size().w / 2, scene.size().h / 2}, kByMiddle);
    sprite->setScale(scene.size().w / kFrame.w, (scene.size().h + kTaller) / kFrame.h);
    sprite->run(seq(playFrames(frames, 0.1), call([curtain, done = std::move(done)] { done(*curtain); })));
}

}  // namespace

void playEntering(QVScene& old, std::function<void()> done) {
    addCurtain(old, 0, fadeIn(kFade), "animation/entering.plist", [done = std::move(done)](Node&) { done(); });
}

void playExiting(QVScene& fresh, std::function<void()> done) {
    addCurtain(fresh, 255, fadeOut(kFade), "animation/exiting.plist", [done = std::move(done)](Node& curtain) {
        curtain.remove();
        if (done) done();
    });
}

}  // namespace qv
