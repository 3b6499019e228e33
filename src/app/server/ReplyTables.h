// The merging half of reply handling: which field lands in which table, and who hears of it.
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"

namespace qv {

void updateGlobalData(const Value& reply);
bool tellsTables(const Value& reply);  // of what may change again
bool given(const Value& field);        // of some fields the word false counts as absent too

// Fields that concern one feature alone: "chat_room", "world", "levelup". Registered with the feature's screens.
void takeReplyField(std::string field, std::function<void(const Value&)>);

}  // namespace qv
