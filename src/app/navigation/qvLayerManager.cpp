#include "app/navigation/qvLayerManager.h"

#include <algorithm>
#include <utility>

#include "app/guide/Guide.h"
#include "app/navigation/PopCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Guard.h"
#include "engine/Stage.h"

namespace qv {

qvLayerManager& gqvLayerManager() { return qvLayerManager::get(); }

BaseCtrl* qvLayerManager::push(std::unique_ptr<BaseCtrl> made) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!made || !scene) return nullptr;
    BaseCtrl* top = topLayer();
    if (top && (top->name() == made->name() || (hasGoneOn() && !made->isResult))) {
        made->BaseCtrl::freeMemory();  // what it has begun already; as a pop-up it was never there
        return nullptr;
    }
    if (auto* requests = qvHttpRequestManager::find()) requests->wished(made->scope().number());
    if (top) top->unTopCallback();
    gqvSceneManager().forgetWish();

    BaseCtrl* screen = made.get();
    screen->setZ(layers_.empty() ? 1 : topLayer()->z() + 1);  // over all, also when some below it have closed
    layers_.push_back({screen});
    scene->adopt(std::move(made));
    screen->pushCallback();

    const auto place = std::ranges::find(layers_, screen, &Layer::screen);
    if (place == layers_.end()) return nullptr;  // it has closed itself at once
    if (auto* guide = Guide::find()) guide->opened(*screen);
    const auto* popup = dynamic_cast<const PopCtrl*>(screen);
    if (popup && popup->getNoCheckBellow()) return screen;
    for (auto i = place; i != layers_.begin();) {  // down to the nearest page
        BaseCtrl& below = *(--i)->screen;
        if (!popup)
            below.setAsleep(true);
        else if (!below.asleep() && !below.customLayerVisible)
            below.setVisible(true);
        if (!below.isPopup()) break;
    }
    return screen;
}

void qvLayerManager::pop() {
    if (!layers_.empty()) close(*layers_.back().screen);
}

void qvLayerManager::close(BaseCtrl& screen) {
    const auto place = std::ranges::find(layers_, &screen, &Layer::screen);
    if (place == layers_.end()) return;
    const bool wasTop = place + 1 == layers_.end();
    const std::function<void()> popped = std::move(place->popped);
    layers_.erase(place);
    screen.popCallback();
    screen.freeMemory();
    screen.remove();
    if (popped) popped();

    BaseCtrl* top = topLayer();
    if (wasTop && top) {
        top->setVisible(true);
        top->setAsleep(false);
        top->topCallback();
        top->settleDoubt();
    }
    showBelow();
    if (auto* guide = Guide::find()) guide->cameBack();
}

void qvLayerManager::showBelow() {
    const BaseCtrl* top = topLayer();
    if (!top) return;
    if (!top->isPopup()) return hideLayerByIndex();
    for (std::size_t i = layers_.size() - 1; i-- > 0;) {
        BaseCtrl& below = *layers_[i].screen;
        if (below.asleep()) {
            below.setAsleep(false);
            below.setVisible(true);
        }
        if (!below.isPopup()) break;
    }
}

BaseCtrl* qvLayerManager::popByName(std::string_view name) {
    while (findByName(name)) {  // as soon as it is the top it may close itself
        if (topLayer()->name() == name) return topLayer();
        pop();
    }
    return nullptr;
}

BaseCtrl* qvLayerManager::topLayer() const { return layers_.empty() ? nullptr : layers_.back().screen; }

BaseCtrl* qvLayerManager::getTopPage() const {
    const auto page =
        std::find_if(layers_.rbegin(), layers_.rend(), [](auto& layer) { return !layer.screen->isPopup(); });
    return page == layers_.rend() ? nullptr : page->screen;
}

BaseCtrl* qvLayerManager::findByName(std::string_view name) const {
    const auto found =
        std::find_if(layers_.rbegin(), layers_.rend(), [&](auto& layer) { return layer.screen->name() == name; });
    return found == layers_.rend() ? nullptr : found->screen;
}

BaseCtrl* qvLayerManager::findByScope(unsigned number) const {
    const auto found = std::find_if(
        layers_.rbegin(), layers_.rend(), [&](auto& layer) { return layer.screen->scope().number() <= number; });
    return found == layers_.rend() ? nullptr : found->screen;
}

void qvLayerManager::hideLayerByIndex() {
    for (std::size_t i = 0; i + 1 < layers_.size(); ++i) layers_[i].screen->setVisible(false);
}

void qvLayerManager::setPopedCallback(BaseCtrl& screen, std::function<void()> callback) {
    const auto place = std::ranges::find(layers_, &screen, &Layer::screen);
    if (callback && place != layers_.end()) place->popped = std::move(callback);
}

void qvLayerManager::reInit() {
    const std::vector<Layer> freed = std::move(layers_);  // whoever asks meanwhile finds an empty stack
    layers_.clear();
    for (const Layer& layer : freed) guarded("a screen's end", [&] { layer.screen->freeMemory(); });
}

bool isOnTop(const Node& node) {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    return top && node.isPartOf(*top);
}

bool isCovered(const Node& wanted, Vec2 at) {
    constexpr float kLarge = 0.9f;  // of the screen; smaller things only stand beside each other
    const Size whole = Stage::get().view();
    const Node* guide = gqvGuideManager().getContentLayer();
    for (const Node* taker : Stage::get().takers(at)) {
        if (guide && taker->isPartOf(*guide)) continue;
        if (wanted.isPartOf(*taker) || taker->isPartOf(wanted)) return false;
        const Rect area = taker->screenBox();
        if (area.w >= whole.w * kLarge && area.h >= whole.h * kLarge) return true;
    }
    return false;
}

bool isCovered(const Node& screen) {
    const Size view = Stage::get().view();
    return isCovered(screen, {view.w / 2, view.h / 2});
}

}  // namespace qv
