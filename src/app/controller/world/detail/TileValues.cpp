#include "app/controller/world/detail/TileValues.h"

#include <algorithm>
#include <cmath>

#include "base/Loop.h"
#include "constant/gameSys.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr float kFont = gameSys::fontSize18;

template <class Text>
std::unique_ptr<Node> runningText(Text text) {
    auto label = qvdisplay::newRichText({}, "", {.size = kFont});
    whilePassing(*label, [label = label.get(), text](int seconds) { label->setString(text(seconds)); });
    return label;
}

std::string shortTime(double seconds) { return qvdisplay::formatTime(std::max(0.0, seconds)); }

}  // namespace

void whilePassing(Node& node, std::function<void(int)> tick) {
    constexpr double kLate = 0.1;  // a tick may come a frame too early
    const auto now = [] { return Loop::get().clock.steady(); };
    everySecond(node, [start = now(), now, tick = std::move(tick)] {
        tick(static_cast<int>(std::floor(now() - start + kLate)));
    });
}

double recruitsAfter(const Value& camp, int seconds) {
    const double now = camp["cur_recruit_num"].num(), most = std::max(now, camp["max_recruit_num"].num());
    const double first = std::max(0.0, camp["ret_time"].num()) + 1;
    if (seconds < first) return now;
    const double times = 1 + std::floor((seconds - first) / std::max(1.0, camp["total_time"].num()));
    return std::min(most, now + times * camp["add"].num());
}

double repeatedTime(double first, double again, int seconds) {
    const double left = std::max(0.0, first) - seconds;
    if (left >= 0 || again < 1) return std::max(0.0, left);
    return again - 1 - std::fmod(-left - 1, again);
}

std::unique_ptr<Node> plainValue(const Value& line, std::size_t) {
    return qvdisplay::newRichText({}, line["content"].text(), {.size = kFont});
}

std::unique_ptr<Node> fieldValue(const Value& line, std::size_t number) {
    if (line["content"].present()) return plainValue(line, number);
    const double speed = line["spd"].num();
    if (line["time"].present())
        return runningText([time = line["time"].num()](int seconds) { return shortTime(time - seconds); });
    if (line["cur_value"].present())
        return runningText([held = line["cur_value"].num(), speed](int seconds) {
            return Value(std::max(0.0, held - speed * seconds)).text();
        });
    if (!line["collect"].present() || !line["weight"].present()) return nullptr;
    return runningText([got = line["collect"].num(), room = line["weight"].num(), speed](int seconds) {
        return Value(std::min(room, got + speed * seconds)).text() + "/" + Value(room).text();
    });
}

std::unique_ptr<Node> bossValue(const Value& line, std::size_t) {
    const bool share = line["cur_per"].present();
    if (!share && !(line["time"].present() && line["total_time"].present())) return nullptr;
    auto bar = std::make_unique<Progress>("home/load_exp_0.png", share ? "home/load_exp_6.png" : "home/load_exp_3.png");
    auto* text = place(*bar, qvdisplay::newLabel2("", gameSys::fontSize14), {bar->size().w / 2, bar->size().h / 2});
    if (share) {
        bar->setPercent(percent(line["cur_per"].num(), 100));
        text->setText(line["cur_per"].text() + "%");
        return bar;
    }
    const double time = line["time"].num(), total = line["total_time"].num();
    whilePassing(*bar, [bar = bar.get(), text, time, total](int seconds) {
        bar->setPercent(percent(time - seconds, total));
        text->setText(shortTime(time - seconds));
    });
    return bar;
}

std::unique_ptr<Node> campValue(const Value& line, std::size_t number) {
    if (number != 1) return plainValue(line, number);
    return runningText([first = line["time"].num(), again = line["toal_time"].num()](int seconds) {
        return shortTime(repeatedTime(first, again, seconds));
    });
}

}  // namespace qv
