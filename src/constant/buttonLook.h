// How the server wants a button of its records to look: their `type`, and the `icon` of what can be done with a member.
#pragma once

namespace qv::buttonLook {

inline constexpr int kMain = 1, kQuiet = 2, kGo = 3, kDanger = 4;  // danger: what destroys or throws out

}  // namespace qv::buttonLook
