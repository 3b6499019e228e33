// An answer opens something only as long as who has asked is on top: whoever has begun something else meanwhile goes on
// with it.
//     ask(serverApi::guild_member_list, {}, [this](const Value& data) {
//         if (isOnTop(*this)) pushScreen("UnionMember", data);
//     });
#pragma once

namespace qv {

class Node;

bool isOnTop(const Node& asking);  // a screen, or a part of one

}  // namespace qv
