// The skills of a hero in a row; when there are none, the server's word on that.
#pragma once

#include "base/Value.h"

namespace qv {

class Node;

// Fills the strip with the record's `skill_info`, or `skill_info_msg`; no face is wider than `most`. `judges`: those
// that do not count here are dark.
void addSkillFaces(Node& strip, const Value& record, float most, bool judges = true);

}  // namespace qv
