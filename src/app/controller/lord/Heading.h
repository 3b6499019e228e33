// The strip with the title of a section.
#pragma once

#include <memory>

#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

inline std::unique_ptr<Node> heading(Size size, const Value& title) {
    auto strip = qvdisplay::create9Png("home/pa_btframe_1.png", {30, 10}, size);
    place(*strip, qvdisplay::newLabel2(title, gameSys::fontSize20, gameSys::darkColor), {size.w / 2, size.h / 2});
    return strip;
}

}  // namespace qv
