#include "app/parts/items/PropsListCtrl.h"

#include "app/navigation/qvLayerManager.h"
#include "app/parts/items/Description.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/bag.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr float kRow = 150;

// Who presses on when the last one is used up does not mean the next thing.
std::string useName(const Value& item) { return "use" + item["cid"].text(); }

// The row of the same stack, else of the same shop entry.
std::optional<std::size_t> rowOf(const Value& rows, const Value& item) {
    const auto find = [&](const char* key) -> std::optional<std::size_t> {
        for (std::size_t i = 0; i < rows.size(); ++i)
            if (rows.at(i)[key].sameText(item[key])) return i;
        return std::nullopt;
    };
    if (item["bid"].present())
        if (const auto row = find("bid")) return row;
    return item["shop_id"].num() != 0 ? find("shop_id") : std::nullopt;
}

}  // namespace

PropsListCtrl::PropsListCtrl(Size size, PropsListOptions options)
    : options_(std::move(options)), rows_(options_.list.present() ? options_.list : Value::list()) {
    setSize(size);
    place(*this, qvdisplay::createScale9Back2(size), {size.w / 2, size.h / 2});
    table_ = add<List>(Size{size.w, size.h - 5}, Rows{.height = kRow, .fill = [this](Node& cell, std::size_t row) {
                                                          addProp(cell, rows_.at(row));
                                                      }});
    table_->show(rows_.size());
}

std::size_t PropsListCtrl::placeOf(const Value& cid) const {
    std::size_t found = rows_.size();
    for (std::size_t i = 0; i < rows_.size(); ++i)
        if (const Value item = rows_.at(i);
            item["num"].num() > 0 && (found == rows_.size() || item["cid"].sameText(cid)))
            found = i;
    return found;
}

Node* PropsListCtrl::useButton(const Value& cid) const {
    const std::size_t place = placeOf(cid);
    if (const Node* row = table_->cell(place)) return row->child(useName(rows_.at(place)));
    return place < rows_.size() ? table_ : nullptr;
}

void PropsListCtrl::bringIntoView(const Value& cid) { table_->scrollTo(placeOf(cid)); }

void PropsListCtrl::addProp(Node& cell, const Value& item) {
    const Size size = cell.size();
    cell.add(qvdisplay::createScale9Back4({size.w - 16, 145}))->setPosition({size.w / 2, size.h / 2});
    auto* face = cell.add<FaceButton>(item, FaceOptions{.noTips = true, .boxNode = table_});
    face->setNumVisibleMethod(false);
    face->setAnchor({0.5f, 0.5f});
    face->setPosition({66, 86});
    cell.add(qvdisplay::newLabel2(I18N("拥有 ") + item["num"].text("0"), gameSys::fontSize16, gameSys::darkColor))
        ->setPosition({66, 24});
    auto name = qvdisplay::createNicknameLabel(item["sort"].integer(), item["name"], gameSys::fontSize20);
    fit(*place(cell, std::move(name), {126, 122}, kByLeft), size.w - 126 - 160);
    addDescription(cell, item["desc"], {126, 24, 184, 80}, {.size = gameSys::fontSize16, .outline = 0});

    const double owned = item["num"].num();
    const bool buys = owned == 0, several = owned > 1 && item["is_single"].num() == 0;
    const float middle = size.h / 2;
    const auto button = [&](const char* text, float fontSize, float y, std::function<void()> press) {
        return cell.add<qvButton>(
            Vec2{size.w - 86, y}, ButtonOptions{
                                      .look = y < middle ? Look::Quiet : Look::Main,
                                      .text = I18N(text),
                                      .fontsize = fontSize,
                                      .swallowTouches = false,
                                      .boxNode = table_,
                                      .clickCallback = std::move(press)});
    };
    auto* use = button(
        buys ? "购买使用" : "使 用", buys ? gameSys::fontSize22 : gameSys::fontSize24, several ? middle + 28 : middle,
        [this, item] { useOne(item); });
    use->setName(useName(item));
    use->setUsable(!buys || item["money"]["num"].present());
    if (several) button("批量使用", gameSys::fontSize22, middle - 28, [this, item] { useMany(item); });
    if (buys) {
        place(
            cell,
            createMoneyText(
                item["money"]["type"], item["money"]["num"], {.fontSize = gameSys::fontSize18, .iconScale = 0.5f}),
            {size.w - 86, middle - 38});
    }
}

void PropsListCtrl::useOne(const Value& item) {
    Value parm = Value{
        {"shop_id", item["shop_id"]},
        {"btn_type", item["btn_type"]},
        {"bid", item["bid"]},
        {"num", 1},
        {"queue_id", options_.need["queue_id"]}};
    if (item["num"].num() == 0) parm.merge({{"is_pay", 1}, {"from", 1}});
    // The scene asks, not this list: others wait for the answer even when the pop-up is gone by then.
    gqvHttpRequestManager().send(
        0, serverApi::bag_opt_bag, parm, [list = Weak(this)](const Value& reply) { used(list, reply); });
}

void PropsListCtrl::useMany(const Value& item) {
    const auto callback = [list = Weak(this), use = options_.use](const Value& reply) {
        if (list && use == BatchUse::Props) list.get()->takeItem(reply);  // the thing itself, with its new number
        used(list, reply);
    };
    gqvLayerManager().push(std::make_unique<BatchFunctionCtrl>(
        item, BatchOptions{.from = options_.use, .need = options_.need, .callback = callback}));
}

void PropsListCtrl::used(const Weak<PropsListCtrl>& list, const Value& reply) {
    if (list) list.get()->merge(reply);
    const std::function<void()> close = list ? list.get()->options_.closeHolder : nullptr;
    Loop::get().events.dispatch(eventSys::PROPSLIST_USED, reply);  // a listener may close the holder first
    if (close) close();
}

void PropsListCtrl::takeItem(const Value& item) {
    const auto row = rowOf(rows_, item);
    if (!row) return;
    const bool gone = item["num"].num() == 0 && rows_.at(*row)["shop_id"].num() == 0;
    gone ? rows_.eraseAt(*row) : rows_.setAt(*row, item);
}

void PropsListCtrl::merge(const Value& reply) {
    const Value data = reply["data"];
    if (data["item"].present()) {
        takeItem(data["item"]);
    } else if (data["list"].present()) {
        rows_ = data["list"];
    }
    table_->refresh(rows_.size());
}

}  // namespace qv
