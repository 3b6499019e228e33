#include "app/parts/award/GoodsList.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

namespace {

constexpr float kRow = 66;

// `edge`: how far the numbers end from it.
void addGoods(Node& board, const std::string& headline, const Value& goods, float edge) {
    const Size size = board.size();
    Node* back = place(board, qvdisplay::createScale9Back2({760, 460}), {size.w / 2, size.h / 2});
    const auto fill = [headline, goods, edge](Node& cell, std::size_t row) {
        const float middle = kRow / 2, width = cell.size().w;
        if (row == 0) {
            place(cell, std::make_unique<Sprite>("home/pa_btframe_1.png"), {width / 2, middle});
            place(cell, qvdisplay::newLabel2(headline, gameSys::fontSize18, gameSys::darkColor), {width / 2, middle});
            return;
        }
        const Value thing = goods.at(row - 1);
        auto face = std::make_unique<FaceButton>(thing);
        face->setNumVisibleMethod(false);
        face->setScale(0.6f);
        place(cell, std::move(face), {20, middle}, kByLeft);
        const int quality = thing["sort"].integer();
        place(cell, qvdisplay::createNicknameLabel(quality, thing["name"], gameSys::fontSize18), {95, middle}, kByLeft);
        place(cell, qvdisplay::newLabel2(thing["num"], gameSys::fontSize18), {width - edge, middle}, kByRight);
    };
    place(
        *back,
        std::make_unique<List>(Size{750, 450}, Rows{.height = kRow, .fill = fill, .stripes = Stripes::SecondRow}),
        {380, 230})
        ->show(goods.size() + 1);
}

}  // namespace

SurpriseList::SurpriseList(const Value& data) : PopCtrl("PublicPopCtrl") {
    addGoods(*setBackGroundType(2, {.title = I18N("特殊惊喜")}).content, I18N("可获得下列全数物品"), data["item"], 75);
}

PayGift::PayGift(const Value& data) : PopCtrl("PublicPopCtrl") {
    const Window window = setBackGroundType(2, {.title = data["name"].text()});
    addGoods(*window.content, I18N("可获得下列全数物品!"), data["award"], 70);
    addClock(*window.window, data["time"], data["total_time"]);
}

// When the time is over the offer begins anew; without a length it stays at 0.
void PayGift::addClock(Node& window, const Value& seconds, const Value& whole) {
    auto* clock = place(window, std::make_unique<TimeNode>(seconds, 5), {20, window.size().h - 22}, kByLeft);
    auto* once = place(
        window, qvdisplay::newLabel2(I18N("只限一次!"), gameSys::fontSize18, gameSys::yellowColor),
        {0, window.size().h - 22}, kByLeft);
    const auto tick = [clock, once, whole = whole.num(), left = Countdown(seconds.num()), fresh = true]() mutable {
        if (left.over() && !fresh && whole > 0) left = Countdown(whole - 1);
        fresh = !left.over();
        clock->updateLabelTime(left.left());
        once->setPosition({clock->position().x + clock->size().w + 10, once->position().y});
    };
    everySecond(*clock, tick);
}

}  // namespace qv
