#include "app/controller/notice/AnnouncementView.h"

#include "constant/I18N.h"
#include "engine/Net.h"
#include "engine/ScrollView.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/RichTexts.h"
#include "native/NativeBridge.h"
#include "native/OpenAddress.h"

namespace qv {
namespace {

constexpr Size kPanel{780, 410};

constexpr const char* kDevice = "tools/GameTools";

// A phone shows the page itself, in a view of its own over the panel, for as long as this stands.
class WebPage : public Node {
public:
    explicit WebPage(std::string address) : address_(std::move(address)) { setSize({770, 400}); }
    void onEnter() override {
        const Vec2 corner = toScreen({});
        NativeBridge::get().call(
            kDevice, "CreateWebview",
            {{"address", address_}, {"x", corner.x}, {"y", corner.y}, {"width", size().w}, {"height", size().h}});
    }
    void onExit() override { NativeBridge::get().call(kDevice, "RemoveWebview"); }

private:
    std::string address_;
};

void offerBrowser(Node& panel, const std::string& address) {
    panel.add<qvButton>(
        Vec2{kPanel.w / 2, kPanel.h / 2},
        ButtonOptions{.normalPath = "home/btn_bz_3.png", .text = I18N("查看公告"), .clickCallback = [address] {
                          openURL(address);
                      }});
}

void showText(Node& panel, const std::string& content) {
    constexpr Size kText{kPanel.w - 40, kPanel.h - 30};
    auto* view = place<ScrollView>(panel, {20, 15}, kByBottomLeft, kText);
    auto text = qvdisplay::newRichText({kText.w, 0}, content, {.size = gameSys::fontSize22, .verticalSpace = 6});
    view->setInnerSize({kText.w, std::max(kText.h, text->size().h)}, true);
    place(view->inner(), std::move(text), {0, view->inner().size().h}, kByTopLeft);
}

}  // namespace

AnnouncementView::AnnouncementView(const std::string& address) : PopCtrl("AnnouncementView") {
    Node& board = *setBackGroundType(2, {.title = I18N("公 告")}).content;
    const float middle = board.size().w / 2;
    Node& panel = *place(board, qvdisplay::createScale9Back2(kPanel), {middle, 490}, kByTop);
    if (mayOpen(address) && NativeBridge::get().offers(kDevice, "CreateWebview"))
        place<WebPage>(panel, {kPanel.w / 2, kPanel.h / 2}, kByMiddle, address);
    else if (address.ends_with(".txt"))
        read(panel, address);
    else if (!address.empty())
        offerBrowser(panel, address);
    board.add<qvButton>(
        Vec2{middle, 40}, ButtonOptions{.text = I18N("确定"), .clickCallback = [this] { closeSelf(); }});
}

void AnnouncementView::read(Node& panel, const std::string& address) {
    Net::get().fetch(address, scope().wrap([&panel, address](const HttpReply& reply) {
        if (reply.status == 200 && reply.body)
            showText(panel, *reply.body);
        else
            offerBrowser(panel, address);
    }));
}

}  // namespace qv
