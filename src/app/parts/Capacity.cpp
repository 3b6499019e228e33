#include "app/parts/Capacity.h"

#include "constant/gameSys.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

Label* addCapacity(const Window& window, const std::string& title) {
    constexpr float kLeft = 28, kBetween = 12;
    const float line = window.window->size().h - 26;
    const Node* words = place(
        *window.window, qvdisplay::newLabel2(title, gameSys::fontSize18, gameSys::darkColor), {kLeft, line}, kByLeft);
    return place(
        *window.window, qvdisplay::newLabel2("", gameSys::fontSize18), {kLeft + words->size().w + kBetween, line},
        kByLeft);
}

}  // namespace qv
