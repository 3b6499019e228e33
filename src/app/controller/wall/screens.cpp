#include "app/controller/wall/screens.h"

#include "app/controller/wall/WallCtrl.h"
#include "app/controller/wall/WallPopCtrl.h"
#include "app/navigation/PageScene.h"
#include "constant/serverApi/master.h"

namespace qv {

void registerWallScreens() {
    addScene("WallScene", serverApi::master_wall_index, [](const Value& wall) {
        return std::make_unique<PageScene>("WallScene", "WallCtrl", wall["data"]);
    });
    addScreen("WallCtrl", [](const Value& wall) { return std::make_unique<WallCtrl>(wall); });
    addScreen("WallPopCtrl", [](const Value& help) { return std::make_unique<WallPopCtrl>(help); });
}

}  // namespace qv
