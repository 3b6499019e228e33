#include "app/parts/RedDots.h"

#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"

namespace qv {

int remindCount(std::string_view key) { return USER_DATA["remind"][key].integer(); }

void bindRedDots(Scope& scope, const std::vector<Reminder>& reminders) {
    for (const Reminder& reminder : reminders) {
        reminder.button->showRedDot(remindCount(reminder.key), reminder.look);
        scope.on(
            eventSys::NAME_USERDATA, [button = Weak(reminder.button), key = std::string(reminder.key)](const Value&) {
                if (button) button.get()->updateRedDot(remindCount(key));
            });
    }
}

}  // namespace qv
