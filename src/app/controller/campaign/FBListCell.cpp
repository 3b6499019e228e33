#include "app/controller/campaign/FBListCell.h"

#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

void FBListCell::setData(const Value& record) {
    constexpr Size kCard{220, 340};
    constexpr float kMiddle = kCard.w / 2, kTitle = kCard.h - 100, kText = 65;
    closeViewNode();
    const Window card = createWindow2(*this, kCard, {.board = false, .inner = 1});
    card.window->setAnchor(kByMiddle);
    card.window->setPosition({size().w / 2, size().h / 2});
    const std::string number = record["ico"].text();
    card.background->setPicture("home/ac_fight_" + number + ".png");
    card.background->setSize(kCard);
    place<Sprite>(*card.content, {kMiddle, kTitle}, kByMiddle, "home/pa_btframe_1.png")->setSize({kCard.w, 44});
    place<Sprite>(*card.content, {kMiddle, kTitle}, kByMiddle, "home/ac_word_" + number + ".png");
    place(*card.content, qvdisplay::newLabel2(record["txt"], fontSize18, yellowColor), {kMiddle, kText}, kByBottom);

    const bool open = record["light"].present();
    const Value title = record["title"];
    const std::string progress = record["subtext"].text() + record["num"].text() + "/" + record["max_num"].text();
    place(
        *card.content,
        qvdisplay::newLabel2(
            open ? progress : title["content"].text(), fontSize18,
            open ? whiteColor : qvdisplay::hexToRGB(title["color"], whiteColor)),
        {kMiddle, kText / 2 + 15});
    if (!open) qvdisplay::darkNode(*card.window);
}

}  // namespace qv
