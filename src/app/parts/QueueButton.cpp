#include "app/parts/QueueButton.h"

#include "app/economy/qvGlobalManager.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "kit/text/Formats.h"

namespace qv {

namespace {

// Of what counts down; absent when nothing of this type does.
Value longestTime(std::string_view type) {
    Value longest;
    for (const Value& entry : entriesOf(gqvGlobalManager().getQueueingTimeMap()[type])) {
        const Value time = entry["time"];
        if (time.present() && (!longest.present() || time.num() > longest.num())) longest = time;
    }
    return longest;
}

}  // namespace

QueueButton::QueueButton(Vec2 middle, std::string type, std::function<void()> click, std::string picture)
    : qvButton(
          middle, {.normalPath = std::move(picture),
                   .fontsize = gameSys::fontSize18,
                   .offset = {0, -35},
                   .clickCallback = std::move(click)}),
      type_(std::move(type)) {
    refresh();
    scope().on(eventSys::NAME_QUENEDATA_COUNTDOWN, [this](const Value&) { refresh(); });
    scope().on(
        eventSys::NAME_QUENEDATA, [this](const Value&) { refresh(); },
        Hear::Last);  // after the map of what counts down
}

void QueueButton::onEnter() {
    qvButton::onEnter();
    refresh();
}

void QueueButton::refresh() {
    const Value time = longestTime(type_);
    setButtonText(time.present() ? qvdisplay::formatTime(time) : I18N("空闲中"));
}

}  // namespace qv
