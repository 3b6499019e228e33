#include "app/parts/DetailWindow.h"

#include "app/navigation/PopCtrl.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

DetailWindow addDetailWindow(PopCtrl& page, Size left, Size right) {
    constexpr float kGap = 5;
    const Size view = Stage::get().view();
    Node* frame = place<Node>(page, {view.w / 2, view.h / 2}, kByMiddle);
    const Window made = createWindow2(*frame, right, {.callback = [&page] { page.closeSelf(); }});
    const Size whole = made.window->size();
    frame->setSize({left.w + kGap + whole.w, whole.h});
    made.window->setPosition({left.w + kGap, 0});
    page.guildbackBtn = made.close;
    return {place(*frame, qvdisplay::createScale9Back12({left.w, whole.h}), {0, 0}, kByBottomLeft), made.content};
}

}  // namespace qv
