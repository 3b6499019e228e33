#include "base/Life.h"

#include "base/Loop.h"

namespace qv {

namespace {
unsigned lastNumber = 0;
}

Scope::Scope() : number_(++lastNumber) {}

void Scope::on(std::string_view event, std::function<void(const Value&)> listener, Hear hear) {
    if (ended()) return;
    const auto heard = [this, hear, listener = std::move(listener)](const Value& payload) {
        if (hear != Hear::WhileShown || shown_) listener(payload);
    };
    listeners_.push_back(Loop::get().events.on(event, heard, hear == Hear::Last ? 1 : 0));
}

void Scope::every(double seconds, std::function<void()> call) {
    if (!ended()) timers_.push_back(Loop::get().timers.every(seconds, std::move(call)));
}

void Scope::after(double seconds, std::function<void()> call) {
    if (!ended()) timers_.push_back(Loop::get().timers.after(seconds, std::move(call)));
}

void Scope::end() {
    alive_.reset();
    if (Loop* loop = Loop::find()) {
        for (const int id : listeners_) loop->events.off(id);
        for (const int id : timers_) loop->timers.stop(id);
    }
    listeners_.clear();
    timers_.clear();
}

}  // namespace qv
