// Result codes of replies (field `ok`).
#pragma once

namespace qv::errorCode {

inline constexpr int KSuccess = 1;
inline constexpr int KQuickGame = 10;
inline constexpr int KForceUpdate = -1;
inline constexpr int KAbleUpdate = -2;
inline constexpr int KResUpdate = -5;
inline constexpr int KLoginOthers = -6;
inline constexpr int KNetError = -200;
inline constexpr int KJsonError = -201;
inline constexpr int KConnectAgain = 99;
inline constexpr int KNeedRecharge = 100;
inline constexpr int kNeedAp = 101;
inline constexpr int KNeedTT = 102;
inline constexpr int KNetSuccess = 200;

}  // namespace qv::errorCode
