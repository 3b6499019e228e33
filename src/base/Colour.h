// A colour as the eye takes it: red, green, blue and opacity from 0 to 255.
#pragma once

#include <cstdint>

namespace qv {

struct Colour {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    friend constexpr bool operator==(const Colour&, const Colour&) = default;
};

}  // namespace qv
