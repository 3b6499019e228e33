// An answer opens something only as long as who has asked is on top and has not wished to see something else since:
// whoever has gone on meanwhile is not called back.
//     askToShow(*this, serverApi::guild_member_list, {}, [](const Value& data) { pushScreen("UnionMember", data); });
#pragma once

#include "app/server/qvHttpRequestManager.h"

namespace qv {

// `asking`: a screen, or a part of one.
bool isOnTop(const Node& asking);
void askToShow(Node& asking, std::string_view path, const Value& parm, Use show);  // unless the answer is empty

}  // namespace qv
