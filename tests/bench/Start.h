// How soon a program draws and how much memory it takes: the engine's and a bare one, each started anew.
#pragma once

#include <string_view>

namespace qv {

inline constexpr std::string_view kStartOption = "--start";

int startUp(std::string_view program);  // "engine" or "bare": draws one frame and tells what it took

}  // namespace qv
