// A service of which exactly one lives at a time. Whoever runs the client makes it; everybody else asks get().
// Nothing is made on demand: tests and logins decide what exists and for how long.
#pragma once

#include <cassert>

namespace qv {

template <class T>
class Single {
public:
    Single(const Single&) = delete;
    Single& operator=(const Single&) = delete;

    static T& get() {
        assert(one_);
        return static_cast<T&>(*one_);
    }
    static T* find() { return static_cast<T*>(one_); }  // null before it is made and after it has ended

protected:
    Single() {
        assert(!one_);
        one_ = this;  // no T yet: it becomes one when its own constructor runs
    }
    ~Single() { one_ = nullptr; }

private:
    static inline Single* one_ = nullptr;
};

}  // namespace qv
