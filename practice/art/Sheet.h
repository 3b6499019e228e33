// Packs the frames of an animation into one texture and writes the list beside it; see FORMATS.md.
#pragma once

#include <string>
#include <vector>

#include "Recipes.h"

namespace art {

struct Frame {
    std::string name;
    Picture picture;
};

struct Sheet {
    Picture texture;
    Value list;  // {"texture": …, "frames": …}
};
// Whole frames keep their clear margins, and their edge points are repeated outside them: they may be stretched.
enum class Margins { Cut, Whole };
Sheet packed(const std::vector<Frame>&, const std::string& textureName, Margins = Margins::Cut);

// Writes PATH.plist and PATH.pvr.ccz; frames are named like the sheet with two-digit numbers.
void writeAnimation(Output&, const std::string& path, const std::vector<Picture>& frames);

}  // namespace art
