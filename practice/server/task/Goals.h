// What tasks, lessons and books wait for.
#pragma once

#include "practice/server/Server.h"

namespace qv {

// A goal of the data: ["level", building, n], ["begun", building, n], the work for that level; ["did", deed, n],
// ["lord", n]; ["stage", number], to be won; ["taken", task], its award; ["class", n], a hero of it; ["called",
// hero], who may still be on his way; ["placed", hero], he stands in the line-up.
struct GoalProgress {
    int have = 0, need = 0;
    bool reached() const { return have >= need; }
};
GoalProgress progress(const Value& lord, const Value& goal);

}  // namespace qv
