// What becomes of a reply: its tables are merged and announced, then its result code decides which callback runs, and
// its battle starts or its action and messages follow. Pushes of the long connection take the same way.
#pragma once

#include <functional>
#include <string>

#include "app/manager/qvHttpRequestManager.h"

namespace qv {

void updateGlobalData(const Value& reply);
void exeLogic(const Value& reply, const Reply& ok, const Reply& fail);
void exeMsg(const Value& reply, const Reply& ok = {}, const Reply& fail = {});
bool given(const Value& field);  // of some fields the word false counts as absent too

// Fields that concern one feature alone: "chat_room", "world", "levelup". Registered with the feature's screens.
void takeReplyField(std::string field, std::function<void(const Value&)>);

}  // namespace qv
