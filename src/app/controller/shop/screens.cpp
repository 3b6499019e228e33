#include "app/controller/shop/screens.h"

#include "app/controller/shop/MallCtrl.h"
#include "app/controller/shop/MysteryShopCtrl.h"
#include "app/controller/shop/ShopBuyCtrl.h"
#include "app/controller/shop/ShopCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "constant/gameSys.h"

namespace qv {

void registerShopScreens() {
    addScreen("ShopCtrl", [](const Value&) { return std::make_unique<ShopCtrl>(); });
    addScreen("MallCtrl", [](const Value& from) { return std::make_unique<MallCtrl>(from.integer()); });
    addScreen("ShopBuyCtrl", [](const Value& choice) {
        return std::make_unique<ShopBuyCtrl>(choice["goods"], choice["from"].integer(), choice["is_min"].present());
    });
    addScreen("MysteryShopCtrl", [](const Value&) { return std::make_unique<MysteryShopCtrl>(); });
    onJump(gameSys::kJump_Action_1, [] { pushScreen("ShopCtrl"); });
}

}  // namespace qv
