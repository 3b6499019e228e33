// The calls into the device's own side: channel login, payment, analytics. One function reaches all of them by class
// and method. A desktop has few: what it lacks answers "not available", as an empty optional.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class NativeBridge : public Single<NativeBridge> {
public:
    using Callback = std::function<void(const Value&)>;
    using Method = std::function<Value(const Value& arguments, Callback)>;  // gives what the call gives at once

    NativeBridge();  // with what this desktop answers

    // The callback runs in a later frame, whatever thread the method answers from.
    std::optional<Value> call(
        std::string_view className, std::string_view method, const Value& arguments = {}, Callback = {});

    bool offers(std::string_view className, std::string_view method) const;

    // Adds or replaces a method: a payment to practise with, a device of another kind in tests.
    void offer(std::string_view className, std::string_view method, Method);

private:
    std::map<std::string, Method, std::less<>> methods_;
};

}  // namespace qv
