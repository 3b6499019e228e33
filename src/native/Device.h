// What the game server and the screens want to know about this device.
#pragma once

#include <string>
#include <string_view>

#include "base/Value.h"

namespace qv::device {

inline constexpr std::string_view platform = "windows";  // every desktop that is not a Mac counts as this one
inline constexpr std::string_view model = "unknown";
inline constexpr std::string_view packageVersion = "100000.0.0";

std::string language();  // "cn", "jp" … by the user's locale, "en" for the rest

// Desktops give no identifier of their own: all of them answer the same.
inline std::string getOpenUDID() { return "1111111111"; }
std::string getSubOpenUDID(int first, int last);  // its characters first to last, counted from 1

Value getDeviceInfo();  // DEVICE: the platform's code
std::string deviceName();
std::string deviceVersion();  // no platform tells

}  // namespace qv::device
