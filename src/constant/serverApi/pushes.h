// Message types of the long connection.
#pragma once

namespace qv::serverApi {

inline constexpr int socket_login = 1001;
inline constexpr int socket_login_back = 1002;
inline constexpr int socket_ping = 1003;
inline constexpr int socket_ping_back = 1004;
inline constexpr int socket_userData_back = 1010;
inline constexpr int PK_ClientWorldNotify = 1011;
inline constexpr int socket_unionWar = 1012;
inline constexpr int socket_wordlobby_back = 1020;
inline constexpr int socket_ghmessagechat_back = 1021;
inline constexpr int socket_sysmessgaechat_back = 1022;
inline constexpr int socket_world_relogin = 1030;
inline constexpr int socket_worldlogin_back = 1031;
inline constexpr int socket_worldlogout = 1032;
inline constexpr int socket_worldlogout_back = 1033;
inline constexpr int socket_worldmovehome_back = 1034;
inline constexpr int socket_worldupStatus_back = 1035;
inline constexpr int socket_worldqueue_back = 1036;
inline constexpr int PK_ClientGuildMassIn = 1040;
inline constexpr int PK_ClientGuildMassOut = 1041;
inline constexpr int PK_PushWorldMassNotify = 1042;

}  // namespace qv::serverApi
