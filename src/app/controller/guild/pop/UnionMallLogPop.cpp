#include "app/controller/guild/pop/UnionMallLogPop.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{620, 450};
constexpr float kRow = 65;

}  // namespace

UnionMallLogPop::UnionMallLogPop(const Value& log, int tab) : PopCtrl("UnionPop", {.size = kWindow}) {
    const bool bought = tab == 1;
    Node& content = *setBackGroundType(2, {}).content;
    place(
        content, qvdisplay::newLabel2(I18N(bought ? "荣誉购买记录" : "信用兑换记录"), fontSize24, yellowColor2),
        {kWindow.w / 2, kWindow.h - 28});
    const auto fill = [rows = log["list"], words = I18N(bought ? "使用公会荣誉购买了" : "使用公会信用兑换了")](
                          Node& cell, std::size_t row) {
        const Value trade = rows.at(row);
        const Size size{cell.size().w - 10, kRow - 6};
        Node* back = place(cell, qvdisplay::createScale9Back2(size), {cell.size().w / 2, kRow / 2});
        auto text = qvdisplay::newLabel2(
            trade["time"].text() + ":" + trade["name"].text() + words + trade["item_name"].text(), fontSize18);
        text->setBox({size.w - 30, 0});
        place(*back, std::move(text), {15, size.h / 2}, kByLeft);
    };
    auto* list = content.add<List>(Size{kWindow.w - 20, kWindow.h - 65}, Rows{.height = kRow, .fill = fill});
    list->setPosition({10, 10});
    list->show(log["list"].size());
    place(content, qvdisplay::newLabel2(log["msg"], fontSize22), {kWindow.w / 2, kWindow.h / 2 - 20});
}

}  // namespace qv
