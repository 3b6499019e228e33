#include "app/controller/equip/screens.h"

#include "app/controller/equip/EquipFunctionCtrl.h"
#include "app/controller/equip/SeniorEquipCtrl.h"
#include "app/controller/equip/StoneFunctionCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerEquipScreens() {
    addScreen("EquipFunctionCtrl", [](const Value& hero) { return std::make_unique<EquipFunctionCtrl>(hero); });
    addScreen("StoneFunctionCtrl", [](const Value& gem) { return std::make_unique<StoneFunctionCtrl>(gem); });
    addScreen("SeniorEquipCtrl", [](const Value& pieces) { return std::make_unique<SeniorEquipCtrl>(pieces); });
}

}  // namespace qv
