#include "app/controller/army/SoldierOffer.h"

#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

std::unique_ptr<Node> createSoldierOffer(
    const Value& soldier, const Value& count, const Value& price, float height, float foot) {
    constexpr float kMiddle = kSoldierOffer / 2, kLine = 24;
    auto offer = std::make_unique<Node>();
    offer->setSize({kSoldierOffer, height});
    place<Sprite>(*offer, {kMiddle, foot}, kByMiddle, "home/tb_zz_00.png")->setScale(0.9f, 0.75f);
    place<Sprite>(*offer, {kMiddle, foot}, kByBottom, "card_1_" + soldier["cid"].text() + ".png");
    place(*offer, qvdisplay::newLabel2("x" + count.text("0"), gameSys::fontSize18), {8, height - 14}, kByLeft);
    if (!price.present()) return offer;
    const auto line = [&](const std::string& picture, const Value& amount, float y) {
        place<AmountLine>(
            *offer, {kMiddle, y}, kByMiddle, picture, amount,
            AmountLook{.fontSize = gameSys::fontSize18, .iconScale = 0.5f});
    };
    const Value souls = price["soul_info"];
    line("home/ico_money_1.png", price["v_money1"].text("0"), foot - kLine / 2);
    if (souls.present()) line("home/ico_hun_" + souls["type"].text() + ".png", souls["num"], foot + kLine / 2);
    return offer;
}

}  // namespace qv
