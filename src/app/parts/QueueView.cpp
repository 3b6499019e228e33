#include "app/parts/QueueView.h"

#include "app/player/PlayerTables.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "kit/Countdown.h"
#include "kit/qvButton.h"
#include "kit/text/TimeNode.h"

namespace qv {

namespace {

QueueView view(std::string_view type, const Value& record) {
    const Value time = record["time"], total = record["build_time"];
    if (!time.present() || !total.present()) return {};
    const Value free = USER_DATA["queue_speed_free_time"][type];
    return {
        .running = true,
        .left = time.integer(),
        .percent = percent(total.num() - time.num(), total.num()),
        .freeFinish = free.present() && time.num() <= free.num()};
}

}  // namespace

QueueView viewQueue(std::string_view type, const Value& id) {
    return view(type, entryWith(QUEUE_DATA[type], "id", id));
}
QueueView viewWork(std::string_view type, const Value& key) { return view(type, QUEUE_DATA[type][key.text()]); }

QueueBar::QueueBar(std::string_view back, std::string_view bar) : Progress(back, bar), time_(add<TimeNode>(0)) {
    time_->setAnchor({0.5f, 0.5f});
    time_->setPosition({size().w / 2, size().h / 2});
    setVisible(false);
    scope().on(eventSys::NAME_QUENEDATA_COUNTDOWN, [this](const Value&) { refresh(); });
}

void QueueBar::follow(std::string type, Value id) {
    read_ = [type = std::move(type), id = std::move(id)] { return viewQueue(type, id); };
    refresh();
}

void QueueBar::followWork(std::string type, Value key) {
    read_ = [type = std::move(type), key = std::move(key)] { return viewWork(type, key); };
    refresh();
}

void QueueBar::refresh() {
    const QueueView queue = read_ ? read_() : QueueView{};
    setVisible(queue.running);
    if (!queue.running) return;
    setPercent(queue.percent);
    time_->updateLabelTime(queue.left);
}

void showFree(qvButton& speed, const QueueView& queue) {
    if (!queue.freeFinish) return;
    speed.setButtonText(I18N("免费"));
    speed.setLook(Look::Go);
}

void watchFree(qvButton& speed, const Value& work) {
    const std::string type = work["queue_type"].text();
    const Value id = work["queue_id"];
    const auto look = [&speed, type, id] { showFree(speed, viewQueue(type, id)); };
    look();
    speed.scope().on(eventSys::NAME_QUENEDATA_COUNTDOWN, [look](const Value&) { look(); });
    speed.scope().on(eventSys::NAME_QUENEDELDATA, [&speed, type, id](const Value& ended) {
        if (entryWith(ended[type], "id", id).present()) speed.setUsable(false);
    });
}

}  // namespace qv
