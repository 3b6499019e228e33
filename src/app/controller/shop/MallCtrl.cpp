#include "app/controller/shop/MallCtrl.h"

#include "app/controller/shop/ShopCell.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/shop.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

MallCtrl::MallCtrl(int from) : PopCtrl("MallCtrl"), from_(from) {
    board_ = setBackGroundType(2, {.title = I18N("竞技商店")}).content;
    ask(serverApi::shop_market_arena, {}, [this](const Value& data) { createDataView(data); });
}

void MallCtrl::createDataView(const Value& data) {
    constexpr Size kBox{770, 420};
    constexpr float kLine = 32;
    const Size room = board_->size();
    Node* box = place(*board_, qvdisplay::createScale9Back2(kBox), {room.w / 2, room.h - 15}, kByTop);
    box->add<Shelves>(kBox, from_)->showGoods(data["list"]);

    Node* plate = place(*board_, createAmountPlate({140, 32}), {room.w - 20, kLine}, kByRight);
    auto* stars = place(
        *plate, createMoneyText(moneySys::kWarStars, data["star_num"], {.fontSize = gameSys::fontSize20}), {8, 16},
        kByLeft);
    place(
        *board_, qvdisplay::newLabel2(I18N("我的战星"), gameSys::fontSize24, gameSys::darkColor), {room.w - 172, kLine},
        kByRight);
    scope().on(eventSys::NAME_USERDATA, [=](const Value&) { stars->setString(USER_DATA["v_money4"].num()); });
}

}  // namespace qv
