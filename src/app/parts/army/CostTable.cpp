#include "app/parts/army/CostTable.h"

#include <algorithm>
#include <cmath>

#include "app/economy/qvGlobalManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kRow = 45, kHead = 36;
constexpr float kName = 64, kOwn = 200, kMark = 400, kMore = 460;  // columns

double ownedOf(const Value& price) {
    const Value own = price["own_num"];
    return own.present() ? own.num() : gqvGlobalManager().getResValueByCid(price["cid"]);
}

}  // namespace

CostTable::CostTable(Size size, Value prices, std::function<void(const Value&, double)> lacking)
    : prices_(std::move(prices)), lacking_(std::move(lacking)) {
    setSize(size);
    place(*this, qvdisplay::createScale9Back2(size), {size.w / 2, size.h / 2});
    place(*this, qvdisplay::newLabel2(I18N("类别"), fontSize18, darkColor), {kName, size.h - kHead / 2}, kByLeft);
    place(*this, qvdisplay::newLabel2(I18N("条件"), fontSize18, darkColor), {kOwn, size.h - kHead / 2}, kByLeft);
    const Size view{size.w - 10, size.h - kHead - 6};
    list_ = place<List>(
        *this, {5, 6}, kByBottomLeft, view,
        Rows{
            .height = kRow,
            .fill = [this](Node& cell, std::size_t row) { fill(cell, prices_.at(row)); },
            .stripes = Stripes::FirstRow});
    list_->show(prices_.size());
    scope().on(eventSys::NAME_USERRESDATA, [this](const Value&) { refresh(); });
}

void CostTable::fill(Node& cell, const Value& price) {
    auto* face = place<FaceButton>(cell, {32, kRow / 2}, kByMiddle, price, FaceOptions{.boxNode = list_});
    face->setNumVisibleMethod(false);
    face->setScale(0.4f);
    place(cell, qvdisplay::newLabel2(price["name"], fontSize18), {kName, kRow / 2}, kByLeft);
    Row row{
        .price = price,
        .stock = place<StockLine>(cell, {kOwn, kRow / 2}, kByLeft, kMark - 20 - kOwn),
        .mark = {},
        .more = {}};
    if (!price["btn_invis"].is(1)) {
        auto* mark = place<Sprite>(cell, {kMark, kRow / 2}, kByMiddle, "home/checked.png");
        mark->setScale(0.5f);
        row.mark = mark;
        if (lacking_)
            row.more = cell.add<qvButton>(
                Vec2{kMore, kRow / 2},
                ButtonOptions{.normalPath = "home/btn_info_jia.png", .boxNode = list_, .clickCallback = [this, price] {
                                  lacking_(price, price["cost_num"].num() * count_);
                              }});
    }
    rows_.push_back(row);
    refresh();
}

void CostTable::show(int count) {
    count_ = count;
    refresh();
}

void CostTable::refresh() {
    std::erase_if(rows_, [](const Row& row) { return !row.stock; });
    for (const Row& row : rows_) {
        const double own = ownedOf(row.price);
        const double need = row.price["cost_num"].num() * count_;
        const bool met = need <= own;
        row.stock.get()->show(own, need, met);
        if (row.mark) row.mark.get()->setPicture(met ? "home/checked.png" : "home/failed.png");
        if (row.more) row.more.get()->setVisible(!met);
    }
}

int CostTable::affordable() const {
    if (prices_.size() == 0) return 0;
    double least = 1e9;
    for (const Value& price : prices_.rows()) {
        const double own = ownedOf(price), cost = price["cost_num"].num();
        least = std::min(least, own > 0 && cost > 0 ? std::floor(own / cost) : 0);
    }
    return static_cast<int>(least);
}

}  // namespace qv
