#include "app/controller/luck/PrizeLight.h"

#include <algorithm>

#include "engine/Sprite.h"
#include "kit/Place.h"

namespace qv {

void shineBehind(Node& prize, float across) {
    const Size size = prize.size();
    auto* rays = place<Sprite>(prize, {size.w / 2, size.h / 2}, kByMiddle, "fight/fight_result_light.png");
    rays->setZ(-1);
    rays->setBlend(Blend::Add);
    rays->setOpacity(0);
    const float scale = across / std::max(rays->size().w, 1.0f);
    rays->setScale(scale / 3);
    rays->run(seq(together(fadeIn(0.2), scaleTo(scale, 0.35, ease::out)), wait(0.7), fadeOut(0.6), removeSelf()));
    rays->run(rotateBy(60, 1.9));
}

}  // namespace qv
