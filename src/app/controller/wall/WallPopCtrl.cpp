#include "app/controller/wall/WallPopCtrl.h"

#include <algorithm>

#include "app/message/qvAlertManager.h"
#include "app/parts/Capacity.h"
#include "app/parts/ServerButtons.h"
#include "app/parts/army/TroopList.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/world.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 500}, kTable{780, 390};

}  // namespace

WallPopCtrl::WallPopCtrl(const Value& help)
    : PopCtrl("WallPopCtrl", {.size = kWindow}), window_(setBackGroundType(2, {.title = I18N("援军详情")})) {
    addList();
    if (help.present())
        show(help);
    else
        load();
    everySecond(*this, [this] {
        if (arrivals_.count()) load();  // whoever has arrived is a matter of the server
    });
}

void WallPopCtrl::load() {
    ask(serverApi::world_help_list, {}, [this](const Value& data) { show(data); });
}

void WallPopCtrl::addList() {
    capacity_ = addCapacity(window_, I18N("援军容量"));
    Node* back = place(*window_.content, qvdisplay::createScale9Back2(kTable), {kWindow.w / 2, kWindow.h - 8}, kByTop);
    message_ = place(*back, qvdisplay::newLabel2("", fontSize20, darkColor), {kTable.w / 2, kTable.h / 2});
    const Size view{kTable.w - 10, kTable.h - 10};
    list_ = place<TroopList>(
        *back, {kTable.w / 2, kTable.h / 2}, kByMiddle, view, serverApi::world_help_member_info,
        [this](const Value& action) { pressRow(action); });
}

void WallPopCtrl::show(const Value& help) {
    if (!help.present()) return;
    const Value troops = help["list"];
    arrivals_.take(troops);
    const Value storage = help["storage"];
    capacity_->setText(storage["cur_num"].text() + "/" + storage["limit_num"].text());
    message_->setText(troops.size() == 0 ? help["info"].text() : "");
    if (help["button"].present()) orders_ = help["button"];
    addButtons(troops.size() > 0);
    list_->showTroops(troops);
}

void WallPopCtrl::addButtons(bool hasHelpers) {
    constexpr Size kButton{183, 64};
    if (buttons_) buttons_->remove();
    buttons_ = window_.content->add<Node>();
    for (std::size_t i = 0; i < std::min<std::size_t>(2, orders_.size()); ++i) {
        const Value button = orders_.at(i);
        const float share = orders_.size() == 1 ? 0.5f : i == 0 ? 0.25f : 0.75f;
        auto* drawn = buttons_->add<qvButton>(
            Vec2{kWindow.w * share, 46}, ButtonOptions{
                                             .look = lookOf(button["type"]),
                                             .isScale9 = true,
                                             .scale9OriginRect = {0, 0, 106, 47},
                                             .scale9Rect = {28, 16, 50, 15},
                                             .scale9Size = kButton,
                                             .text = button["title"].text(),
                                             .clickCallback = [this, button] { press(button); }});
        if (i > 0 && !hasHelpers) drawn->setUsable(false);
    }
}

void WallPopCtrl::pressRow(const Value& action) {
    if (action["action"].is(1)) act(action["url"].text(), action["parm"], [this](const Value& data) { show(data); });
}

void WallPopCtrl::press(const Value& button) {
    const auto answered = [this](const Value& data) {
        const Value message = data["msg"];
        if (!message.present()) return show(data);
        gqvAlertManager().createAlert(message, {}, {}, scope().wrap([this] { closeSelf(); }));
    };
    act(button["url"].text(), button["parm"], answered, {}, {.oneAtATime = true});
}

}  // namespace qv
