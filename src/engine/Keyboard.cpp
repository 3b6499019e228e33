#include "engine/Keyboard.h"

#include <utility>

#include "base/Guard.h"

namespace qv {

namespace {

// By a copy: the call may close the keyboard or open it for another field.
template <class... A>
void tell(const std::function<void(A...)>& part, std::type_identity_t<A>... arguments) {
    if (const auto call = part) guarded("typing", [&] { call(arguments...); });
}

}  // namespace

int Keyboard::open(Typing typing, const Rect& place) {
    close(id_);
    typing_ = std::move(typing);
    place_ = place;
    return id_ = ++lastId_;
}

void Keyboard::close(int typing) {
    if (typing == 0 || typing != id_) return;
    id_ = 0;
    tell(std::exchange(typing_, {}).closed);
}

void Keyboard::type(std::string_view text) { tell(typing_.typed, text); }
void Keyboard::compose(std::string_view text) { tell(typing_.composed, text); }
void Keyboard::press(EditKey key, bool extendsSelection) { tell(typing_.pressed, key, extendsSelection); }
void Keyboard::back() { tell(onBack); }

}  // namespace qv
