#include "app/controller/campaign/MagicBook.h"

#include "app/message/award/AwardParts.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr const char* kYellow = "[color=#E7C67F]";

// Dims the page and takes every touch.
Node* addLayer(BaseCtrl& page) {
    const Size view = Stage::get().view();
    Node* layer = page.add<Node>();
    layer->setSize(view);
    layer->setZ(kOverChat);
    addVeil(*layer);
    return layer;
}

std::unique_ptr<QVRichText> text(float width, const std::string& content, Colour colour = gameSys::whiteColor) {
    return qvdisplay::newRichText({width, 0}, content, {.size = gameSys::fontSize18, .color = colour});
}

void goToLibrary() {
    const auto open = [] {
        BaseCtrl* city = gqvLayerManager().popByName("HomeMapCtrl");
        if (!city) return;
        city->bringIntoView(
            taskSys::HomeMapCtrl_BUILD_ID, Value{{"build_id", gameSys::kBUILD_ID_TUSHUGUAN}, {"once", 1}});
        city->showJumpPage(gameSys::kCITY_LIBRARY, {});
    };
    gqvSceneManager().replaceSceneWithName("HomeScene", {}, {.delayCallback = open});
}

}  // namespace

void showMagicBook(BaseCtrl& page, const Value& book) {
    constexpr Size kPanel{650, 260};
    Node* layer = addLayer(page);
    Node* panel = place(
        *layer, qvdisplay::scale9BgCustom("home/bg_zb.png", {0, 0, 1136, 230}, {450, 95, 10, 10}, kPanel),
        {layer->size().w / 2, layer->size().h / 2});
    panel->add<qvButton>(
        Vec2{kPanel.w - 20, kPanel.h - 20},
        ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = [layer] { layer->remove(); }});
    constexpr float kBook = 150, kText = 270;
    place<FaceButton>(*panel, {kBook, 145}, kByMiddle, book, FaceOptions{.noTips = true});
    place(*panel, qvdisplay::newLabel2(book["name"], gameSys::fontSize18, gameSys::yellowColor), {kBook, 78});
    const Node* state = place(
        *panel, text(280, kYellow + I18N("魔书说明") + "[/color]" + book["status"].text()), {kText, 205}, kByTopLeft);
    place(*panel, text(280, book["content"].text()), {kText, 195 - state->size().h}, kByTopLeft);
    panel->add<qvButton>(
        Vec2{kText + 140, 52},
        ButtonOptions{.text = I18N("去图书馆"), .fontsize = gameSys::fontSize20, .clickCallback = goToLibrary});
}

void showChapterCleared(BaseCtrl& page, const Value& book) {
    Node* layer = addLayer(page);
    const Size view = layer->size();
    const float middle = view.w / 2;
    layer->add<qvButton>(
        Vec2{middle, view.h / 2},
        ButtonOptions{.size = view, .isScale = false, .silent = true, .clickCallback = [layer] { layer->remove(); }});
    constexpr float kHeight = 430;
    Node* band = place<Node>(*layer, {middle, view.h / 2}, kByMiddle);
    band->setSize({view.w, kHeight});
    const Vec2 title{middle, kHeight - 60};
    place(*band, turningLight(360), title);
    for (const float side : {-1.f, 1.f}) {
        auto* wing =
            place<Sprite>(*band, title + Vec2{side * 130, -20}, side < 0 ? kByRight : kByLeft, "home/bg_zb_cb.png");
        wing->setFlip(side < 0, false);
    }
    place<Sprite>(*band, title, kByMiddle, "fight/word_tg.png");
    Node* panel = place(*band, hemmedBand(), {middle, 170});
    const float y = panel->size().h / 2;
    place<FaceButton>(*panel, {middle - 110, y}, kByMiddle, book, FaceOptions{.noTips = true});
    const float left = middle - 40;
    const Node* name = place(
        *panel, text(view.w - left, "[color=#FFFF00]" + book["name"].text() + "[/color]" + book["status"].text()),
        {left, y + 35}, kByTopLeft);
    place(*panel, text(280, book["content"].text(), gameSys::darkColor), {left, y + 25 - name->size().h}, kByTopLeft);
    band->setScale(0);
    band->run(scaleTo(1, 0.5, ease::backOut));
}

}  // namespace qv
