// A callback whose writer takes only the arguments he needs, from the first on:
// `[this] { … }` fits wherever `[this](qvButton& button) { … }` does.
#pragma once

#include <functional>
#include <tuple>
#include <type_traits>
#include <utility>

namespace qv {

template <class... Arguments>
class Callback {
    using All = std::tuple<Arguments...>;

    template <class F, std::size_t... I>
    static constexpr bool takes(std::index_sequence<I...>) {
        return std::is_invocable_v<F&, std::tuple_element_t<I, All>...>;
    }
    template <class F, std::size_t count = sizeof...(Arguments)>
    static constexpr int taken() {  // -1: fits with no number of them
        if constexpr (takes<F>(std::make_index_sequence<count>()))
            return count;
        else if constexpr (count > 0)
            return taken<F, count - 1>();
        else
            return -1;
    }
    template <class F, std::size_t... I>
    static void callFirst(F& f, All& all, std::index_sequence<I...>) {
        f(std::forward<std::tuple_element_t<I, All>>(std::get<I>(all))...);
    }

public:
    Callback() = default;

    template <class F>
    requires(!std::is_same_v<F, Callback> && taken<F>() >= 0) Callback(F f) {
        if constexpr (requires { f.target_type(); })
            if (!f) return;  // an empty std::function is no callback
        call_ = [f = std::move(f)](Arguments... arguments) mutable {
            All all(std::forward<Arguments>(arguments)...);
            callFirst(f, all, std::make_index_sequence<taken<F>()>());
        };
    }

    explicit operator bool() const { return call_ != nullptr; }
    void operator()(Arguments... arguments) const {
        if (call_) call_(std::forward<Arguments>(arguments)...);
    }

private:
    std::function<void(Arguments...)> call_;
};

}  // namespace qv
