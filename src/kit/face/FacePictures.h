// Which pictures show a thing of the game: by the kind in its record's `type` and its picture id.
#pragma once

#include <string>

#include "base/Value.h"
#include "constant/faceKind.h"

namespace qv {

std::string getCardPathByType(int kind, const Value& record);
std::string getCardPathBy999(const Value& id);

struct FaceFrames {
    std::string back, front;
};
FaceFrames faceFrames(int kind, const Value& record, bool circle);  // in the colour of the record's quality

}  // namespace qv
