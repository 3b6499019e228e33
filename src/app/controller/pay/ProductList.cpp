#include "app/controller/pay/ProductList.h"

#include <algorithm>

#include "app/controller/pay/Offers.h"
#include "app/parts/Purchase.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 500};
constexpr float kRow = 130, kBuy = 180;  // the button's room at the right

}  // namespace

ProductList::ProductList(const Value& products, std::function<void()> close) {
    const Window window = createWindow2(*this, kWindow, {.title = I18N("充 值"), .callback = std::move(close)});
    close_ = window.close;
    list_ = window.content->add<List>(
        Size{kWindow.w - 20, kWindow.h - 30},
        Rows{
            .height = kRow,
            .fill = [this, products](Node& row, std::size_t number) { fill(row, products.at(number)); },
            .stripes = Stripes::FirstRow});
    list_->setPosition({10, 8});
    list_->show(products.size());
}

void ProductList::fill(Node& row, const Value& product) {
    constexpr float kFace = 70, kTexts = 140, kAwards = 38, kReadable = 150;
    place<FaceButton>(row, {kFace, kRow / 2}, kByMiddle, product, FaceOptions{.noTips = true, .touchStatus = false});
    auto title = qvdisplay::newLabel2(product["title"], fontSize24, yellowColor);
    fit(*place(row, std::move(title), {kTexts, 88}, kByLeft), row.size().w - kBuy - kTexts);
    float left = kTexts;
    for (const Value& award : product["award"].rows()) {
        auto face = std::make_unique<FaceButton>(award, FaceOptions{.noTips = true, .touchStatus = false});
        face->setNumVisibleMethod(false);
        face->setScale(0.4f);
        const float icon = face->size().w * 0.4f;
        auto text = qvdisplay::newLabel2(award["name"].text() + " " + award["num"].text(), fontSize18);
        const float room = row.size().w - kBuy - left - icon - 8;
        if (room < std::min(text->size().w, kReadable)) break;
        fit(*text, room);
        const float end = left + icon + 8 + std::min(room, text->size().w);
        place(row, std::move(face), {left, kAwards}, kByLeft);
        place(row, std::move(text), {left + icon + 8, kAwards}, kByLeft);
        left = end + 20;
    }
    addBuyButton(
        row, {row.size().w - kBuy / 2, kRow / 2}, product["price"], [this, product] { buyWithMoney(*this, product); },
        list_);
}

}  // namespace qv
