#include "app/controller/task/TaskCell.h"

#include "app/message/tips/TipParts.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Beside.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using tips::text;

namespace {

constexpr Size kPanel{390, 85};

std::unique_ptr<Node> createPanel(const Value& task) {
    std::unique_ptr<Node> panel = qvdisplay::scale9BgCustom("home/shop_back.png", {0, 0, 22, 22}, {8, 8, 6, 6}, kPanel);
    constexpr float kUpper = 68, kLower = 17;
    constexpr float kLeft = 10, kPoints = kPanel.w / 2;
    fit(*place(*panel, text(task["title"], gameSys::yellowColor), {kLeft, kUpper}, kByLeft), kPoints - 2 * kLeft);
    auto what = std::make_unique<Node>();
    addBeside(*what, text(task["describe"], gameSys::darkColor));
    addBeside(*what, text(task["do_num"].text() + "/" + task["need_num"].text()), 20);
    fit(*place(*panel, std::move(what), {kLeft, kLower}, kByLeft), kPanel.w - 2 * kLeft);

    const Node* points = place(*panel, text(I18N("活跃"), gameSys::darkColor), {kPoints, kUpper}, kByLeft);
    auto icon = std::make_unique<Sprite>("home/ac_rw_hy.png");
    icon->setScale(0.4f);
    const Rect at = place(*panel, std::move(icon), {points->box().x + points->size().w + 5, kUpper}, kByLeft)->box();
    place(*panel, text(task["point"]), {at.x + at.w + 10, kUpper}, kByLeft);
    return panel;
}

}  // namespace

void fillTaskCell(Node& cell, const Value& task, Callback<const Value&> go) {
    const Size size = cell.size();
    const float middle = size.h / 2, margin = (size.w - kPanel.w) / 4;
    place(
        cell, qvdisplay::scale9BgCustom("home/gh_tbj.png", {0, 0, 58, 58}, {10, 10, 38, 38}, size),
        {size.w / 2, middle});
    place(cell, std::make_unique<FaceButton>(task["face"], FaceOptions{.noTips = true}), {margin, middle});
    place(cell, createPanel(task), {size.w / 2, middle});
    const Vec2 end{size.w - margin, middle};
    if (task["status"].is(0))
        cell.add<qvButton>(
            end,
            ButtonOptions{.text = I18N("前 往"), .swallowTouches = false, .clickCallback = [go, button = task["btn"]] {
                              go(button);
                          }});
    else if (task["status"].is(1))
        place(cell, std::make_unique<Sprite>("home/ac_get_2.png"), end);
}

}  // namespace qv
