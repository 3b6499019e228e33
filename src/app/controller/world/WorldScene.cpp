#include "app/controller/world/WorldScene.h"

#include "app/navigation/Screens.h"

namespace qv {

WorldScene::WorldScene(Value init) : QVScene("WorldScene"), init_(std::move(init)) {}

void WorldScene::onEnter() {
    QVScene::onEnter();
    pushScreen("WorldCtrl", init_);
}

}  // namespace qv
