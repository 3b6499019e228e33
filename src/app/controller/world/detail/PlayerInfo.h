// Another lord: who he is and what he wears at the left, what is known of him at the right, with the ways to write to
// him and to look at his guild.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;

void addPlayerInfo(Node& left, Node& right, const Value& record, BaseCtrl& page);  // `page` asks for his guild

}  // namespace qv
