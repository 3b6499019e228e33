#include "app/navigation/FightLoadingView.h"

#include "constant/gameSys.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr float kHeight = 220;  // of the band

void addTips(Node& view, const Value& tips) {
    const Size screen = view.size();
    const float y = screen.h / 2 - kHeight / 2 - 12;
    auto* band = place(
        view, qvdisplay::onBand(qvdisplay::newRichText({screen.w, 30}, tips, {.size = gameSys::fontSize18})),
        {screen.w / 2, y});
    auto* dots = place(
        *band, qvdisplay::newLabel2("...", gameSys::fontSize18), {band->size().w - 40, band->size().h / 2}, kByLeft);
    const auto step = [dots](const char* shown) {
        return seq(wait(0.3), call([dots, shown] { dots->setText(shown); }));
    };
    dots->run(forever(seq(step("."), step(".."), step("..."))));
}

}  // namespace

FightLoadingView::FightLoadingView(const Value& tips) {
    const Size screen = Stage::get().view();
    setSize(screen);
    onTouch({.began = [](const Touch&) { return true; }});

    auto* band = add<Node>();
    band->setSize({screen.w, kHeight});
    band->setAnchor({1, 0.5f});
    band->setPosition({screen.w, screen.h / 2});
    band->setScale(0, 1);
    auto* back = band->add(qvdisplay::scale9BgCustom(
        "home/pa_btframe_1.png", {0, 0, 236, 44}, {30, 10, 176, 24}, {screen.w + 200, kHeight}));
    back->setPosition({screen.w / 2, kHeight / 2});

    auto* swords = add<Node>();
    swords->setSize(band->size());
    swords->setAnchor({0.5f, 0.5f});
    swords->setPosition({screen.w / 2, screen.h / 2});
    swords->setScale(0);
    place<Sprite>(*swords, {screen.w / 2, 0}, kByBottom, "fight/bg_zb_zd.png");
    swords->add<Sprite>("fight/word_zbzd.png")->setPosition({screen.w / 2, kHeight / 2});

    band->run(seq(scaleTo(1, 1, 0.2), on(swords, scaleTo(1, 0.3, ease::backOut))));
    if (!tips.text().empty()) addTips(*this, tips);
}

}  // namespace qv
