// The lord's own treasures: eight kinds, each with a main gain and further lines. They stand in his record under
// `relics`, each with `kind`, `quality`, `lines` ([gain, share] …) and, when he wears it, `worn`. data/artifacts.json
// holds the rules.
#pragma once

#include "practice/server/Gains.h"

namespace qv {

inline constexpr int kRelicKinds = 8;

Value addRelic(Call&, int kind, int quality);  // 0 and -1: by chance
Value wornRelic(const Value& lord, int kind);  // absent: the place is empty
Value relicRecord(const Value& relic);
void relicsGive(const Value& lord, const AddGain&);

}  // namespace qv
