#include "app/controller/army/SoldierDetialView.h"

#include "app/controller/army/SoldierOffer.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

SoldierDetialView::SoldierDetialView(const Value& soldier, Callback<> closed, bool coversAll) {
    constexpr Size kWindow{625, 410}, kValues{350, 210};
    constexpr float kMiddle = kWindow.w / 2, kPicture = 110, kHeading = 150, kText = 540;
    setSize(Stage::get().view());
    const Vec2 middle{size().w / 2, size().h / 2};
    if (coversAll) add<qvButton>(middle, ButtonOptions{.size = size(), .isScale = false, .silent = true});
    const auto close = [this, closed] {
        if (closed) closed();
        remove();
    };
    const Window made = createWindow1(*this, kWindow, {.callback = close});
    made.window->setAnchor(kByMiddle);
    made.window->setPosition(middle);
    Node& window = *made.content;

    Value price = soldier["price"].copy();
    if (!price.present()) price = Value{{"v_money1", 0}};
    place(window, createSoldierOffer(soldier, 1, price, kSoldierOffer, 30), {kPicture, kWindow.h - 20}, kByTop);
    place(window, qvdisplay::newLabel2(soldier["name"], fontSize20, greenColor), {kPicture, kWindow.h - 182});

    Node* values = place(window, qvdisplay::createScale9Back2(kValues), {kWindow.w - 30, kWindow.h - 20}, kByTopRight);
    float y = kValues.h - 20;
    for (const Value& row : soldier["base"].rows()) {
        place(*values, qvdisplay::newLabel2(row["title"], fontSize18, darkColor), {20, y}, kByLeft);
        place(*values, qvdisplay::newLabel2(row["content"], fontSize18), {178, y}, kByLeft);
        y -= 25;
    }

    place(window, qvdisplay::newLabel2(I18N("兵种介绍"), fontSize22, yellowColor2), {kMiddle, kHeading});
    for (const float side : {-1.f, 1.f})
        place<Sprite>(window, {kMiddle + side * 160, kHeading}, kByMiddle, "home/di_line.png")
            ->setFlip(side < 0, false);
    place(
        window,
        std::make_unique<Label>(
            soldier["card_desc"].text(), TextStyle{.size = fontSize18, .outline = 2, .box = {kText, 0}}),
        {kMiddle, kHeading - 24}, kByTop);
}

}  // namespace qv
