#include "app/controller/forge/SplitItemsListCtrl.h"

#include <algorithm>

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{645, 445}, kPanel{600, 295};

}  // namespace

SplitItemsListCtrl::SplitItemsListCtrl(Bargain bargain)
    : PopCtrl("SplitItemsListCtrl", {.size = kWindow}), bargain_(std::move(bargain)) {
    Node& content = *setBackGroundType(1, {}).content;
    place(
        content, qvdisplay::newLabel2(bargain_.info, gameSys::fontSize22, gameSys::darkColor),
        {kWindow.w / 2, kWindow.h - 34});
    addYield(content);
    const auto button = [&](float x, Look look, const char* text, std::function<void()> press) {
        content.add<qvButton>(
            Vec2{x, 40}, ButtonOptions{.look = look, .text = I18N(text), .clickCallback = [press] { press(); }});
    };
    button(kWindow.w / 2 - 110, Look::Quiet, "取消", [this] { closeSelf(); });
    // What has been given away is gone also for a player who did not wait for the answer.
    button(kWindow.w / 2 + 110, Look::Main, "确定", [this] {
        if (bargain_.api.empty()) return;
        const auto done = [preview = Weak(this), done = bargain_.done](const Value&) {
            if (preview) preview.get()->closeSelf();
            if (done) done();
        };
        sendForGood(bargain_.api, bargain_.parm, done);
    });
}

void SplitItemsListCtrl::addYield(Node& content) {
    constexpr std::size_t kInRow = 5;
    constexpr float kRow = 145, kGap = 20;
    Node* panel = place(content, qvdisplay::createScale9Back2(kPanel), {kWindow.w / 2, kWindow.h - 60}, kByTop);
    const Size view{kPanel.w - 16, kPanel.h - 10};
    auto* list = place<List>(
        *panel, {kPanel.w / 2, kPanel.h / 2}, kByMiddle, view,
        Rows{.height = kRow, .fill = [yield = bargain_.yield](Node& cell, std::size_t row) {
                 float left = kGap;
                 for (std::size_t i = row * kInRow; i < std::min((row + 1) * kInRow, yield.size()); ++i)
                     if (const Value thing = yield.at(i); thing["type"].present())
                         left += kGap + place<FaceButton>(cell, {left, kRow / 2}, kByLeft, thing)->size().w;
             }});
    list->show((bargain_.yield.size() + kInRow - 1) / kInRow);
}

}  // namespace qv
