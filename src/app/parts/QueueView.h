// What is being built, trained, forged or researched, as screens show it: read from QUEUE_DATA, which counts down by
// itself.
//     panel->add<QueueBar>()->follow("1", building["queue_id"]);
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"
#include "kit/Progress.h"

namespace qv {

class TimeNode;
class qvButton;

struct QueueView {
    bool running = false;
    int left = 0;             // seconds
    float percent = 0;        // done
    bool freeFinish = false;  // so little is left that finishing costs nothing
};

QueueView viewQueue(std::string_view type, const Value& id);
QueueView viewWork(std::string_view type, const Value& key);  // of a building or research, by its own name: "13_1"

// Bar and time left, every second; hidden while nothing runs.
class QueueBar : public Progress {
public:
    QueueBar(std::string_view back = "home/load_num_0.png", std::string_view bar = "home/load_num_1.png");

    void follow(std::string type, Value id);
    void followWork(std::string type, Value key);
    void onEnter() override { refresh(); }

private:
    void refresh();

    std::function<QueueView()> read_;
    TimeNode* time_;
};

// On the button that hurries it stands "免费", in green, once it is; it stays so.
void showFree(qvButton& speed, const QueueView&);
void watchFree(qvButton& speed, const Value& work);  // with `queue_type` and `queue_id`: every second, until it ends

}  // namespace qv
