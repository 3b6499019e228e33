// The library's books: their `type`. Spells work for a while, lore for good.
#pragma once

namespace qv::bookKind {

inline constexpr int kSpell = 103, kLore = 104;

inline constexpr int kOpensLibrary = 30;  // the `url` of the button beside a bonus that a spell would give

}  // namespace qv::bookKind
