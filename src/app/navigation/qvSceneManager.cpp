#include "app/navigation/qvSceneManager.h"

#include "app/guide/qvGuideManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/LoadingView.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvTransitSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Guard.h"
#include "constant/gameSys.h"
#include "engine/Files.h"
#include "engine/Sheets.h"
#include "engine/Stage.h"

namespace qv {

qvSceneManager& gqvSceneManager() { return qvSceneManager::get(); }

bool qvSceneManager::replaceSceneWithName(std::string_view name, const Value& argument, SceneOptions options) {
    if (!hasScene(name)) return makeScene(name) != nullptr;  // which says so
    const unsigned wish = ++wish_;
    const auto arrived = [this, wish, name = std::string(name), options](const Value& data) {
        leaveFor(wish, name, data, options);
    };
    wished_ = true;
    const std::string_view endpoint = endpointOf(name);
    if (endpoint.empty() || argument.present()) {
        arrived(argument);
        return true;
    }
    const auto failed = [this, wish](const Value&) {
        if (wish == wish_) forgetWish();
    };
    // What he touches on his way does not hold him up, least of all the same once more because it takes long.
    const auto came = [arrived, failed, screen = ReplyHandler::get().topScope()](const Value& reply) {
        const bool hasLeft = ReplyHandler::get().topScope() > screen;  // for a newer one
        hasLeft ? failed(reply) : arrived(reply.present() ? reply : Value::record());
    };
    gqvHttpRequestManager().send(0, endpoint, options.parm, came, failed, {.isOverride = Same::Join});
    return true;
}

// Once he has seen what lies over the screen: an award, a question.
void qvSceneManager::leaveFor(
    unsigned wish, const std::string& name, const Value& argument, const SceneOptions& options) {
    constexpr double kLook = 0.1;
    if (wish != wish_) return;
    const BaseCtrl* top = gqvLayerManager().topLayer();
    if (top && !options.atOnce && wish != read_ && isCovered(*top))
        return getCurScene()->scope().after(kLook, [=, this] { leaveFor(wish, name, argument, options); });
    const auto replace = [this, name, argument, options] {
        next_ = [this, name, argument, options] {
            Stage::get().takeShape();
            auto scene = makeScene(name, argument);
            if (!scene) return;
            gqvLayerManager().reInit();
            freeMemory();
            setCurScene(std::move(scene), options);
        };
    };
    if (!options.sceneLoading || !getCurScene()) return replace();
    leaving_ = true;
    playEntering(*getCurScene(), [this, replace] {
        replace();
        next_ = [this, change = std::move(next_)] {
            guarded("a change of scene", change);
            if (QVScene* scene = getCurScene()) playExiting(*scene);
        };
    });
}

void qvSceneManager::carryOut() {
    wished_ = false;
    // A frame after a change the old scene is gone for good, and with it what only it has shown.
    if (std::exchange(changed_, false)) {
        if (Sheets* sheets = Sheets::find()) sheets->purge();
        if (Files* files = Files::find()) files->forget();
    }
    if (const auto change = std::exchange(next_, nullptr)) {
        leaving_ = true;
        guarded("a change of scene", change);
        changed_ = true;
        stay();
    }
}

void qvSceneManager::forgetWish() {
    ++wish_;
    if (!next_ && !leaving_) stay();
}

void qvSceneManager::hasRead() {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    if (wished_ && top && isCovered(*top)) read_ = wish_;
}

void qvSceneManager::stay() {
    leaving_ = wished_ = false;
    for (const auto& show : std::exchange(waiting_, {})) show();
}

bool qvSceneManager::afterChange(std::function<void()> show) {
    if (!next_ && !leaving_ && !wished_) return false;
    waiting_.push_back(std::move(show));
    return true;
}

void qvSceneManager::setCurScene(std::unique_ptr<QVScene> made, SceneOptions options) {
    if (!made) return;
    freeMemory();
    QVScene* scene = made.get();
    scene_ = scene;

    const auto fixed = [&](const char* screen, const char* name, int z) {  // built by other features
        if (!hasScreen(screen)) return;
        guarded(name, [&] {  // the scene stands without it too
            auto layer = makeScreen(screen);
            layer->setName(name);
            layer->setZ(static_cast<float>(z));
            scene->adopt(std::move(layer));
        });
    };
    if (auto* guide = qvGuideManager::find()) guide->setCurScene(*scene);
    if (!options.noNotification) fixed("NotificationCtrl", "notification", gameSys::kUI_ZORDER_NOTIFICARION_11111);

    auto* loading = scene->add<LoadingView>();
    loading->setName("loading");
    loading->setZ(gameSys::kUI_ZORDER_LOADING_88888);
    if (options.delayCallback) loading->run(call(options.delayCallback));

    Stage::get().root().adopt(std::move(made));  // its entry pushes the first screens
}

std::string qvSceneManager::getCureSceneName() const {
    const QVScene* scene = getCurScene();
    return scene ? scene->sceneName() : "";
}

void qvSceneManager::freeMemory() {
    QVScene* scene = getCurScene();
    if (!scene) return;
    scene_ = {};
    guarded("a scene's end", [scene] { scene->freeMemory(); });
    scene->remove();
}

LoadingView* qvSceneManager::loading() const {
    const QVScene* scene = getCurScene();
    return scene ? dynamic_cast<LoadingView*>(scene->child("loading")) : nullptr;
}

void qvSceneManager::startLoading(bool swallow) {
    if (LoadingView* view = loading()) view->startAni(swallow);
}

void qvSceneManager::stopLoading() {
    if (LoadingView* view = loading()) view->stopAni();
}

void qvSceneManager::showLoading(bool swallow) {
    if (LoadingView* view = loading()) view->startFunc(swallow);
}

void qvSceneManager::updateWorldLoadingStatus(bool connected) {
    if (LoadingView* view = loading()) view->updateWorldLoadingStatus(connected);
}

}  // namespace qv
