#include "app/controller/bag/screens.h"

#include "app/controller/bag/BagCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerBagScreens() {
    addScreen("BagCtrl", [](const Value& tab) {  // or a kind of things
        return std::make_unique<BagCtrl>(tab["type"].present() ? BagCtrl::tabOf(tab["type"]) : tab.integer(1));
    });
    addScreen("BagContentCtrl", [](const Value& choice) { return std::make_unique<BagContentCtrl>(choice); });
}

}  // namespace qv
