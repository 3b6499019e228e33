#include "native/NativeBridge.h"

#include "base/Loop.h"

namespace qv {

namespace {

std::string fullName(std::string_view className, std::string_view method) {
    return std::string(className).append(".").append(method);
}

NativeBridge::Method always(Value answer) {
    return [answer](const Value&, const NativeBridge::Callback&) { return answer; };
}

}  // namespace

NativeBridge::NativeBridge() {
    offer("sdk/SDKManager", "getChannelPfid", always("zoruz"));
    offer("sdk/SDKManager", "getChannelChid", always(""));
    offer("sdk/SDKManager", "hasExitPage", always(0));
    offer("sdk/SDKManager", "payProduct", [](const Value&, const Callback& done) {
        done("0");  // nothing can be bought here
        return Value();
    });
}

std::optional<Value> NativeBridge::call(
    std::string_view className, std::string_view method, const Value& arguments, Callback callback) {
    const auto found = methods_.find(fullName(className, method));
    if (found == methods_.end()) return std::nullopt;
    return found->second(arguments, [callback = std::move(callback)](const Value& answer) {
        if (callback) Loop::get().post([callback, answer] { callback(answer); });
    });
}

bool NativeBridge::offers(std::string_view className, std::string_view method) const {
    return methods_.contains(fullName(className, method));
}

void NativeBridge::offer(std::string_view className, std::string_view method, Method answer) {
    methods_.insert_or_assign(fullName(className, method), std::move(answer));
}

}  // namespace qv
