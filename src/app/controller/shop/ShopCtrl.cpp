#include "app/controller/shop/ShopCtrl.h"

#include <array>

#include "app/controller/shop/GemCounter.h"
#include "app/controller/shop/ShopCell.h"
#include "constant/I18N.h"
#include "constant/serverApi/shop.h"
#include "kit/Place.h"

namespace qv {

namespace {

constexpr int kGemShop = 1;
constexpr std::array kCategories{100, 110, 120, 130, 140};  // by tab

}  // namespace

ShopCtrl::ShopCtrl() : TabPopup("ShopCtrl") {
    constexpr float kHead = 50;
    const Window window = setTabs(
        {I18N("常规"), I18N("资源相关"), I18N("战斗增益"), I18N("加速道具"), I18N("资源包")}, {.title = I18N("商 店")});
    const Size room = window.content->size();
    place<GemCounter>(*window.content, {room.w - 20, room.h - kHead / 2}, kByRight);
    goods_ = window.content->add<Shelves>(Size{room.w, room.h - kHead}, kGemShop);
}

void ShopCtrl::onTab(int tab, bool) {
    const Value parm{{"from", kGemShop}, {"cate", kCategories.at(static_cast<std::size_t>(tab - 1))}};
    ask(serverApi::shop_product, parm, [this](const Value& data) { goods_->showGoods(data["list"]); });
}

}  // namespace qv
