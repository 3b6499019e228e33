#include "app/navigation/WatchedFrom.h"

#include <utility>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"

namespace qv {

void WatchedFrom::keep() {
    scene_ = gqvSceneManager().getCureSceneName();
    place_ = {};
    const BaseCtrl* top = gqvLayerManager().topLayer();
    popup_ = top && top->isPopup() ? top->again : nullptr;
}

void WatchedFrom::keepMap(Value place) { place_ = std::move(place); }

bool WatchedFrom::comeBack() {
    SceneOptions back{.delayCallback = [this] { reopenPopup(); }};
    if (place_.present()) back.parm = Value{{"id", place_}};
    return hasScene(scene_) && gqvSceneManager().replaceSceneWithName(scene_, {}, back);
}

void WatchedFrom::reopenPopup() {
    const auto make = std::exchange(popup_, nullptr);
    auto screen = make ? make() : nullptr;
    if (!screen) return;
    screen->again = make;
    gqvLayerManager().push(std::move(screen));
}

}  // namespace qv
