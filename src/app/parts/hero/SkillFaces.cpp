#include "app/parts/hero/SkillFaces.h"

#include <algorithm>

#include "constant/gameSys.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

void addSkillFaces(Node& strip, const Value& record, float most, bool judges) {
    constexpr float kEdge = 6, kGap = 5;
    const Size room = strip.size();
    const Value skills = record["skill_info"];
    if (skills.size() == 0) {
        fit(*place(
                strip, qvdisplay::newLabel2(record["skill_info_msg"], gameSys::fontSize14, gameSys::darkColor),
                {room.w / 2, room.h / 2}),
            room.w - 2 * kEdge);
        return;
    }
    const float step = std::min(most + kGap, (room.w - 2 * kEdge) / static_cast<float>(skills.size()));
    float x = kEdge;
    for (const Value& skill : skills.rows()) {
        auto* face = place<FaceButton>(strip, {x + step / 2, room.h / 2}, kByMiddle, skill);
        face->setScale((step - kGap) / std::max(1.0f, face->size().w));
        if (judges && skill["light"].is(0)) qvdisplay::lockNode(*face);
        x += step;
    }
}

}  // namespace qv
