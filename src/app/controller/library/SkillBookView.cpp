#include "app/controller/library/SkillBookView.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kPanel{660, 433};
constexpr float kBook = 170, kTexts = 345;  // middle of the left half, left edge of the right one

}  // namespace

SkillBookView::SkillBookView(const Value& book, const SkillBookCalls& calls) {
    setSize(kPanel);
    onTouch({.began = [this](const Touch& touch) { return screenBox().contains(touch.at); }});
    createWindow1(*this, kPanel, {.title = I18N("魔法书"), .callback = [close = calls.close] { close(); }});
    addBook(book, calls);
    addTexts(book);
    addState(book, calls);
}

void SkillBookView::addBook(const Value& book, const SkillBookCalls& calls) {
    constexpr float kFace = 232, kAside = 115;
    fit(*place(*this, qvdisplay::newLabel2(book["name"], fontSize24, yellowColor), {kBook, 340}), 300);
    auto face = std::make_unique<FaceButton>(book, FaceOptions{.noTips = true, .touchStatus = false});
    face->setScale(1.4f);
    if (book["light"].is(0)) qvdisplay::lockNode(*face);
    place(*this, std::move(face), {kBook, kFace});
    for (const int way : {-1, 1}) {
        auto* arrow = add<qvButton>(
            Vec2{kBook + kAside * static_cast<float>(way), kFace},
            ButtonOptions{
                .size = Size{60, 80},
                .normalPath = "home/btn_nx.png",
                .scale = 0.75f,
                .quick = true,
                .clickCallback = [turn = calls.turn, way] { turn(way); }});
        arrow->setFlippedX(way < 0);
    }
}

void SkillBookView::addTexts(const Value& book) {
    constexpr Size kBox{290, 0};
    const auto section = [this](const char* title, float top, float height, std::unique_ptr<Node> words) {
        Node* back =
            place(*this, qvdisplay::createScale9Back2({kBox.w + 10, height}), {kTexts - 5, top - 30}, kByTopLeft);
        place(*this, qvdisplay::newLabel2(I18N(title), fontSize20, darkColor), {kTexts, top - 14}, kByLeft);
        auto* scroll = place<ScrollView>(*back, {10, 6}, kByBottomLeft, Size{back->size().w - 15, height - 12});
        scroll->setInnerSize(words->size(), true);
        place(scroll->inner(), std::move(words), {0, 0}, kByBottomLeft);
    };
    const auto rich = [width = kBox.w - 10](const Value& words) {
        return qvdisplay::newRichText({width, 0}, words.text(), {.size = fontSize18});
    };
    section("魔书说明", 380, 170, rich(book["content"]));
    section("获取途径", 165, 90, rich(RichText::plain(book["from"].text())));
}

void SkillBookView::addState(const Value& book, const SkillBookCalls& calls) {
    constexpr float kState = 80;
    if (const Value use = book["btn"]; use.present()) {
        add<qvButton>(
            Vec2{kBook, kState}, ButtonOptions{
                                     .normalPath = "home/btn_bz_1.png",
                                     .text = I18N("启 用"),
                                     .clickCallback = [call = calls.use, use] { call(use); }});
    } else if (book["remain_cd"].present()) {
        auto* rest = place(*this, qvdisplay::newLabel2("", fontSize22, redColor), {kBook, kState});
        everySecond(*rest, [rest, left = Countdown(book["remain_cd"].num())] {
            rest->setText(I18N("冷却状态中") + " " + qvdisplay::formatTime(left.left()));
        });
    } else if (book["status"].present()) {
        place(*this, qvdisplay::newRichText({}, book["status"].text(), {.size = fontSize24}), {kBook, kState});
    }
}

}  // namespace qv
