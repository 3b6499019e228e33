#include "app/controller/notice/AnnouncementView.h"

#include "app/constant/I18N.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "native/OpenAddress.h"

namespace qv {

AnnouncementView::AnnouncementView(const std::string& address) : PopCtrl("AnnouncementView") {
    Node& board = *setBackGroundType(2, {.title = I18N("公 告")}).content;
    const float middle = board.size().w / 2;
    Node* panel = place(board, qvdisplay::createScale9Back2({780, 410}), {middle, 490}, kByTop);
    if (!address.empty())
        panel->add<qvButton>(Vec2{390, 205}, ButtonOptions{.normalPath = "home/btn_bz_3.png",
                                                           .text = I18N("查看公告"),
                                                           .clickCallback = [address] { openURL(address); }});
    board.add<qvButton>(Vec2{middle, 40}, ButtonOptions{.normalPath = "home/btn_y_1.png",
                                                        .text = I18N("确定"),
                                                        .clickCallback = [this] { closeSelf(); }});
}

}  // namespace qv
