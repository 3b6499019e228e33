// An answer opens something only as long as who has asked is on top: whoever has begun something else meanwhile goes on
// with it.
//     askToShow(*this, serverApi::guild_member_list, {}, [](const Value& data) { pushScreen("UnionMember", data); });
#pragma once

#include "app/server/qvHttpRequestManager.h"

namespace qv {

// `asking`: a screen, or a part of one.
bool isOnTop(const Node& asking);
void askToShow(Node& asking, std::string_view path, const Value& parm, Use show);  // unless the answer is empty

}  // namespace qv
