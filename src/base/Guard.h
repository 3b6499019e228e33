// Every callback runs inside this guard: an exception goes to the error log with its text, and the game goes on.
#pragma once

#include <exception>
#include <functional>
#include <string_view>

namespace qv {

using FaultHandler = std::function<void(std::string_view where, std::string_view what)>;
void onFault(FaultHandler);  // default: the error log
void reportFault(std::string_view where, std::string_view what);

template <class F>
void guarded(std::string_view where, F&& f) {
    try {
        f();
    } catch (const std::exception& fault) {
        reportFault(where, fault.what());
    } catch (...) {
        reportFault(where, "an exception of unknown kind");
    }
}

}  // namespace qv
