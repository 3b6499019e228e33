#include "app/controller/hero/HeroDetailCtrl.h"

#include "app/parts/hero/HeroParts.h"
#include "app/parts/hero/InfoSections.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/I18N.h"
#include "constant/serverApi/card.h"
#include "engine/ScrollView.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

HeroDetailCtrl::HeroDetailCtrl(const Value& hero, std::function<void()> closed) {
    setSize(kHeroHalf);
    onTouch({.began = [this](const Touch& touch) { return screenBox().contains(touch.at); }});
    window_ = createWindow1(*this, kHeroHalf, {.callback = [this, closed] {
                  remove();
                  if (closed) closed();
              }}).content;
    ask(*this, serverApi::cardinfo, Value{{"type", hero["type"]}, {"bid", hero["bid"]}},
        [this](const Value& data) { createHeroDataView(data["card_info"]); });
}

void HeroDetailCtrl::createHeroDataView(const Value& card) {
    constexpr float kFace = 20, kInset = 5;
    if (!card.present()) return;
    auto face = std::make_unique<FaceButton>(card);
    const Size size = face->size();
    const float texts = kFace + size.w + 10;
    auto head = std::make_unique<Node>();
    head->setSize({kHeroHalf.w, size.w + 5});
    const float middle = head->size().h / 2;
    place(*head, std::move(face), {kFace, 0}, kByBottomLeft);
    fit(*place(
            *head, qvdisplay::createNicknameLabel(card["sort"].integer(), card["name"], fontSize24),
            {texts, middle + 16}, kByLeft),
        kHeroHalf.w - texts - kFace);
    place(
        *head,
        qvdisplay::newLabel2(
            I18N("等级") + "  " + card["level"].text() + "/" + card["level_max"].text(), fontSize18, darkColor),
        {texts, middle - 16}, kByLeft);
    Column column(kHeroHalf.w);
    column.add(std::move(head));
    column.add(createInfoSections(card["list"], kHeroHalf.w, I18N("装备完整一套")));
    place(*window_, createScroll({kHeroHalf.w, kHeroHalf.h - 2 * kInset}, column.finish()), {0, kInset}, kByBottomLeft);
}

}  // namespace qv
