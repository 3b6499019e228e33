// Lifetimes across frames. Weak<T> follows an object that others own; a Scope holds what one owner started.
#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Value.h"

namespace qv {

// Base of everything that a Weak can follow.
class Living {
public:
    Living() = default;
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;
    std::weak_ptr<void> life() const { return life_; }

protected:
    ~Living() = default;
    void endLife() { life_.reset(); }  // from now on every Weak is empty, though the memory may stay a while

private:
    std::shared_ptr<void> life_ = std::make_shared<char>();
};

template <class T>
class Weak {
public:
    Weak() = default;
    Weak(T* object) : object_(object) {
        if (object) life_ = object->life();
    }
    T* get() const { return life_.expired() ? nullptr : object_; }
    explicit operator bool() const { return get() != nullptr; }

private:
    std::weak_ptr<void> life_;
    T* object_ = nullptr;
};

enum class Hear {
    Always,
    WhileShown,
    Last,  // after all others, who still want to see what was before
};

// What one owner started: listeners, timers and callbacks that others hold. After end() none of it runs again,
// so capturing `this` in them is right.
class Scope {
public:
    Scope();
    ~Scope() { end(); }
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;

    unsigned number() const { return number_; }  // never used twice: names the owner of requests and pushes
    bool ended() const { return !alive_; }

    void on(std::string_view event, std::function<void(const Value&)>, Hear = Hear::Always);
    void every(double seconds, std::function<void()>);  // also while covered
    void after(double seconds, std::function<void()>);

    // The callback as others may keep it: it does nothing after end().
    template <class F>
    auto wrap(F f) const;

    void setShown(bool shown) { shown_ = shown; }
    void end();

private:
    unsigned number_;
    bool shown_ = true;
    std::shared_ptr<void> alive_ = std::make_shared<char>();
    std::vector<int> listeners_;
    std::vector<int> timers_;
};

template <class F>
auto Scope::wrap(F f) const {
    return [alive = std::weak_ptr<void>(alive_), f = std::move(f)](auto&&... arguments) mutable {
        if (!alive.expired()) f(std::forward<decltype(arguments)>(arguments)...);
    };
}

}  // namespace qv
