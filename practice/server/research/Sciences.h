// Research: what a lord knows, and what it gives him. His levels stand in his record under `sciences`.
// data/sciences.json holds the maps.
#pragma once

#include "practice/server/Gains.h"

namespace qv {

Value scienceKind(int tree);  // its row of the data; absent: there is none
int scienceLevel(const Value& lord, int tree);

void researchGives(const Value& lord, const AddGain&);

}  // namespace qv
