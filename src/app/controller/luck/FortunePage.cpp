#include "app/controller/luck/FortunePage.h"

#include "app/parts/WayHome.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/shop.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr int kFortuneTeller = 410;
constexpr float kTable = 250;  // middle of the left half

}  // namespace

FortunePage::FortunePage(std::string name, const std::string& title, const std::string& about)
    : PageCtrl(std::move(name)) {
    add(qvdisplay::createFullScreenBitmapByName("home/zbs_bg_1.png"));
    addPageTitle(*this, title);
    addWayHome(*this);
    addTeller(about);
    scope().on(eventSys::KEY_SHOPBUY_EVENT, [this](const Value& purchase) {
        if (!dice_ || !purchase["info"]["cid"].sameText(price_["card_id"])) return;
        showDice(purchase["mynum"]);
        diceBought(purchase["mynum"].num());
    });
}

void FortunePage::addTeller(const std::string& about) {
    constexpr float kText = 330, kEdge = 16;
    const float floor = size().h / 2 - 50;
    auto* table = place<Sprite>(*this, {kTable, floor}, kByMiddle, "home/table.png");
    place<UnitFigure>(*this, {kTable, floor - 22}, kByBottom, Unit::Hero, Value{{"cid", kFortuneTeller}});
    auto words = qvdisplay::newLabel2(I18N(about), fontSize18);
    words->setBox({kText, 0}, AlignX::Left, AlignY::Top);
    const Size panel{kText + 2 * kEdge, words->size().h + 2 * kEdge};
    Node* back = place(*this, qvdisplay::createScale9Back2(panel), {kTable, floor - table->size().h / 2 - 8}, kByTop);
    place(*back, std::move(words), {kEdge, panel.h - kEdge}, kByTopLeft);
}

void FortunePage::createDice(const Value& price) {
    price_ = price;
    if (dice_) dice_->remove();
    const auto more = [this] {
        askToShow(
            *this, serverApi::shop_click_add_guide_source, {{"type", price_["type"]}, {"cid", price_["card_id"]}});
    };
    dice_ = place<TitleAtt>(*this, {15, size().h - 30}, kByLeft, price, TitleAttOptions{.add = more});
}

void FortunePage::showDice(const Value& number) {
    if (dice_) dice_->setTitleNumberValue(number);
}

}  // namespace qv
