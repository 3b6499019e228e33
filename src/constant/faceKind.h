// What kind of thing a record of the game shows: its `type`.
#pragma once

namespace qv::faceKind {

inline constexpr int kHero = 1, kSoldier = 2, kEquip = 3, kStone = 4, kMaster = 5, kEquipMaster = 7, kItem = 9;
inline constexpr int kNothing = 13, kSkill = 20, kItemImage = 23, kBook = 30, kProp = 99;
inline constexpr int kBuilding = 100, kScience = 102, kUnionLogo = 200;

// What else the bag sorts its things by; blueprints are of kind kItemImage.
inline constexpr int kFragment = 11, kGoods = 91, kMaterial = 92, kChest = 94;

}  // namespace qv::faceKind
