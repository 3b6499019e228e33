#include "app/controller/army/SackView.h"

#include <algorithm>

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

SackView::SackView(Size size, const Value& troop, std::function<void(int)> confirmed) {
    constexpr Size kWindow{560, 325}, kCount{520, 112};
    setSize(size);
    const Vec2 middle{size.w / 2, size.h / 2};
    addVeil(*this);
    const Window made = createWindow1(*this, kWindow, {.callback = [this] { remove(); }});
    made.window->setAnchor(kByMiddle);
    made.window->setPosition(middle);
    Node& window = *made.content;

    const float top = kWindow.h - 66;
    auto* face =
        place<FaceButton>(window, {76, top}, kByMiddle, troop, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    place(
        window, qvdisplay::createNicknameLabel(troop["sort"].integer(), troop["name"], fontSize22), {140, top + 18},
        kByLeft);
    place(window, qvdisplay::newLabel2(I18N("已拥有"), fontSize18, darkColor), {140, top - 18}, kByLeft);
    place(window, qvdisplay::newLabel2(troop["num"].text("0"), fontSize18), {206, top - 18}, kByLeft);

    Node* back = place(window, qvdisplay::createScale9Back2(kCount), {kWindow.w / 2, 82}, kByBottom);
    place(*back, qvdisplay::newLabel2(I18N("选中数量"), fontSize18, darkColor), {24, kCount.h - 24}, kByLeft);
    auto* count = place(*back, qvdisplay::newLabel2("", fontSize18), {116, kCount.h - 24}, kByLeft);
    auto* picker = place<CountPicker>(
        *back, {kCount.w / 2, 36}, kByMiddle,
        CountPickerOptions{
            .maxNum = std::max(1, troop["num"].integer(1)), .defaultNum = 1, .changed = [count](int now) {
                count->setText(std::to_string(now));
            }});
    count->setText("");  // until he chooses
    window.add<qvButton>(
        Vec2{kWindow.w / 2, 42},
        ButtonOptions{.look = Look::Danger, .text = I18N("遣 散"), .clickCallback = [confirmed, picker] {
                          confirmed(picker->count());
                      }});
}

}  // namespace qv
