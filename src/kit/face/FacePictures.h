// Which pictures show a thing of the game: by the kind in its record's `type` and its picture id.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

// The kinds that code asks for by name.
namespace faceKind {
inline constexpr int kHero = 1, kSoldier = 2, kEquip = 3, kStone = 4, kMaster = 5, kEquipMaster = 7, kItem = 9;
inline constexpr int kNothing = 13, kSkill = 20, kItemImage = 23, kBook = 30, kProp = 99;
inline constexpr int kBuilding = 100, kScience = 102, kUnionLogo = 200;
}  // namespace faceKind

std::string pictureId(const Value& record);  // `ico`, else `cid`
std::string getCardPathByType(int kind, const Value& record);
std::string getCardPathBy999(const Value& id);

struct FaceFrames {
    std::string back, front;
};
FaceFrames faceFrames(int kind, const Value& record, bool circle);  // in the colour of the record's quality

}  // namespace qv
