// What kind of thing a record of the game shows: its `type`.
#pragma once

namespace qv::faceKind {

inline constexpr int kHero = 1, kSoldier = 2, kEquip = 3, kStone = 4, kMaster = 5, kEquipMaster = 7, kItem = 9;
inline constexpr int kNothing = 13, kSkill = 20, kItemImage = 23, kBook = 30, kProp = 99;
inline constexpr int kBuilding = 100, kScience = 102, kUnionLogo = 200;

}  // namespace qv::faceKind
