#include "app/controller/shop/ShopCell.h"

#include "app/controller/shop/ShopBuyCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/gameSys.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr std::size_t kInRow = 4;
constexpr Size kGoods{160, 185};
constexpr float kRow = 210;

}  // namespace

ShopCell::ShopCell(
    Size size, const Value& goods, std::size_t first, const Callback<const Value&>& chosen, Node* boxNode) {
    setSize(size);
    const float gap = (size.w - kInRow * kGoods.w) / (kInRow + 1);
    for (std::size_t i = 0; i < kInRow && first + i < goods.size(); ++i)
        addGoods(goods.at(first + i), gap + static_cast<float>(i) * (kGoods.w + gap), chosen, boxNode);
}

void ShopCell::addGoods(const Value& record, float left, const Callback<const Value&>& chosen, Node* boxNode) {
    constexpr float kMiddle = kGoods.w / 2;
    auto* card = add<qvButton>(
        Vec2{left + kMiddle, size().h / 2}, ButtonOptions{
                                                .normalPath = "home/shop_back.png",
                                                .isScale9 = true,
                                                .scale9OriginRect = {0, 0, 22, 22},
                                                .scale9Rect = {8, 8, 6, 6},
                                                .scale9Size = kGoods,
                                                .swallowTouches = false,
                                                .boxNode = boxNode,
                                                .clickCallback = [=] { chosen(record); }});
    auto* name = place(
        *card, qvdisplay::createNicknameLabel(record["sort"].integer(), record["name"], fontSize18),
        {kMiddle, kGoods.h - 20});
    fit(*name, kGoods.w - 12);
    auto face = std::make_unique<FaceButton>(record, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(record["num"].num() > 1);
    place(*card, std::move(face), {kMiddle, 98});
    const Value money = record["money"];
    place(*card, createPriceTag(money["type"], money["num"]), {kMiddle, 26});
}

Shelves::Shelves(Size view, int from)
    : List(view, Rows{.height = kRow, .fill = [this, from](Node& cell, std::size_t row) {
                          const auto chosen = [from](const Value& record) {
                              gqvLayerManager().push(std::make_unique<ShopBuyCtrl>(record, from));
                          };
                          cell.add<ShopCell>(cell.size(), goods_, row * kInRow, chosen, this);
                      }}) {}

void Shelves::showGoods(const Value& goods) {
    goods_ = goods;
    show((goods.size() + kInRow - 1) / kInRow);
}

}  // namespace qv
