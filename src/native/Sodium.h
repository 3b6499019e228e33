// The few things that every user of libsodium in this room needs.
#pragma once

#include <sodium.h>

#include <stdexcept>
#include <string_view>

namespace qv::sodium {

constexpr int kBase64 = sodium_base64_VARIANT_URLSAFE_NO_PADDING;

// Cheap after the first call.
inline void start() {
    static const int state = sodium_init();
    if (state < 0) throw std::runtime_error("the system gives no random numbers");
}

inline const unsigned char* bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

}  // namespace qv::sodium
