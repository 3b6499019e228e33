#include "app/controller/hero/HeroForTask.h"

#include <string_view>

#include "app/parts/hero/HeroParts.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"

namespace qv {

namespace {

// What a task wants to do with a hero, as his reminders call it.
std::string_view reminderFor(int target) {
    switch (target) {
        case taskSys::HeroFunctionCtrl_SHENJI_BT_ID:
            return gameSys::kREDDOT_HERO_LEVELUP;
        case taskSys::HeroFunctionCtrl_AUTOZB_BT_ID:
            return gameSys::kREDDOT_HERO_EQUIP;
        case taskSys::HeroFunctionCtrl_JINJIE_BT_ID:
            return gameSys::kREDDOT_HERO_STARTUP;
        case taskSys::HeroFunctionCtrl_PEIYANG_BT_ID:
            return gameSys::kREDDOT_HERO_QUALITY;
        default:
            return {};
    }
}

}  // namespace

int heroForTask(const Value& heroes, const Value& task) {
    const int target = task["target"].integer();
    const bool onePiece = target != taskSys::EquipFunctionCtrl_ID &&
                          taskSys::getPageIDWithTaskID(target) == taskSys::EquipFunctionCtrl_ID;
    const std::string_view reminder = reminderFor(target);
    const auto wears = [&](const Value& hero) {
        for (int slot = 1; slot <= kEquipSlots; ++slot) {
            const Value piece = equipmentAt(hero, slot)["bid"];
            if (onePiece ? piece.num() != 0 && piece.sameText(task["equip_bid"]) : piece.num() != 0) return true;
        }
        return false;
    };
    const bool any = onePiece || target == taskSys::HeroFunctionCtrl_EQUIP_YJZB_ID;
    for (std::size_t i = 0; i < heroes.size(); ++i)
        if (any ? wears(heroes.at(i)) : heroes.at(i)["remind"][reminder].num() == 1) return static_cast<int>(i);
    return any ? -1 : 0;
}

}  // namespace qv
