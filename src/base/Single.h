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
        return *one_;
    }
    static T* find() { return one_; }  // null before it is made and after it has ended

protected:
    Single() {
        assert(!one_);
        one_ = static_cast<T*>(this);
    }
    ~Single() { one_ = nullptr; }

private:
    static inline T* one_ = nullptr;
};

}  // namespace qv
