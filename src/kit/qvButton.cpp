#include "kit/qvButton.h"

#include <algorithm>
#include <cmath>

#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/ButtonSound.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr double kScaleTime = 0.1;
constexpr double kLongpressDelay = 0.5, kLongpressInterval = 0.1;

const char* pictureOf(Look look) {
    switch (look) {
        case Look::Go:
            return "home/btn_y_2.png";
        case Look::Quiet:
            return "home/btn_y_3.png";
        case Look::Danger:
            return "home/btn_y_4.png";
        default:
            return "home/btn_y_1.png";
    }
}

ButtonOptions withLook(ButtonOptions options) {
    const bool standard = options.normalPath.empty() && options.selectPath.empty() && (options.look || !options.size);
    if (standard) options.normalPath = pictureOf(options.look.value_or(Look::Main));
    if (standard && options.scale9Rect.w == 0) options.scale9Rect = {30, 18, 46, 11};
    return options;
}

// Whether a screen point lies in the box that a node takes in its parent.
bool boxHolds(const Node& node, Vec2 screen) {
    return node.parent() && node.box().contains(node.parent()->fromScreen(screen));
}

// Whether a touch now only stops the list that a node lies in.
bool glides(const Node& node) {
    const ScrollView* list = ScrollView::around(node);
    return list && (list->gliding() || glides(*list));
}

bool dragged(const Node& node) {
    const ScrollView* list = ScrollView::around(node);
    return list && list->dragged();
}

}  // namespace

qvButton::qvButton(Vec2 middle, const ButtonOptions& options)
    : options_(withLook(options)), boxNode_(options_.boxNode) {
    setAnchor({0.5f, 0.5f});
    setPosition(middle);
    passOpacity(true);
    addPictures();
    addText();
    if (options_.touchStatus)
        touchListener_ = onTouch(
            {.swallow = options_.swallowTouches,
             .button = true,
             .quick = options_.quick || options_.longpress,
             .began = [this](const Touch& touch) { return touchBegan(touch); },
             .moved = [this](const Touch& touch) { touchMoved(touch); },
             .ended = [this](const Touch& touch) { touchEnded(touch); }});
}

void qvButton::addPictures() {
    const float x = options_.scaleX.value_or(options_.scale), y = options_.scaleY.value_or(options_.scale);
    if (options_.isScale9 && !options_.normalPath.empty())
        normalSprite_ =
            add<Scale9>(options_.normalPath, options_.scale9OriginRect, options_.scale9Rect, options_.scale9Size);
    else if (!options_.normalPath.empty())
        normalSprite_ = add<Sprite>(options_.normalPath);
    if (!options_.selectPath.empty()) selectSprite_ = add<Sprite>(options_.selectPath);
    if (selectSprite_ && options_.isScale9) selectSprite_->setSize(options_.scale9Size);

    if (options_.size)
        setSize(*options_.size);
    else if (options_.isScale9)
        setSize(options_.scale9Size);
    else if (const Node* picture = normalSprite_ ? normalSprite_ : selectSprite_)
        setSize({picture->size().w * x, picture->size().h * y});

    for (Node* picture : {normalSprite_, static_cast<Node*>(selectSprite_)})
        if (picture) {
            picture->setPosition({size().w / 2, size().h / 2});
            picture->setScale(x, y);
        }
    if (selectSprite_) selectSprite_->setVisible(false);
}

void qvButton::addText() {
    btnLable_ = place(
        *this,
        qvdisplay::newLabel2(
            options_.text, {.size = options_.fontsize,
                            .name = options_.fontname,
                            .color = options_.fontcolor,
                            .outline = options_.outline,
                            .outlineColor = options_.outlineColor,
                            .kern = options_.additionalKerning}),
        Vec2{size().w / 2, size().h / 2} + options_.offset);
    btnLable_->setZ(100);
    fitText();
}

// Long words become smaller rather than run over the rim. Texts beside the button keep their size.
void qvButton::fitText() {
    constexpr float kRims = 22, kSmallest = 0.7f;  // smaller nobody could read it
    const bool inside = normalSprite_ && std::abs(options_.offset.y) < size().h / 4;
    if (inside && btnLable_->size().w > 0)
        btnLable_->setScale(std::clamp((size().w - kRims) / btnLable_->size().w, kSmallest, 1.f));
}

void qvButton::onEnter() { setSwallowTouchesEnable(options_.swallowTouches); }

void qvButton::onExit() {
    stopLongpress();
    finger_.reset();
    if (!pressed_ && !scaling_) return;
    pressed_ = false;
    stop(scaling_);
    scaling_ = 0;
    if (selectSprite_)
        showPicture(selected_);
    else
        setScale(1);
}

bool qvButton::contains(Vec2 screen) const {
    if (!boxHolds(*this, screen)) return false;
    if (!options_.boxNode) return true;
    const Node* box = boxNode_.get();
    return box && boxHolds(*box, screen);
}

bool qvButton::forced(Vec2 screen) const {
    if (!options_.forceTouchRect || !parent()) return false;
    Rect area = *options_.forceTouchRect;
    area.x += box().x;
    area.y += box().y;
    return area.contains(parent()->fromScreen(screen));
}

bool qvButton::clearAt(Vec2 screen) const {
    const auto* picture = dynamic_cast<const Sprite*>(normalSprite_);
    return !normalSprite_ || (picture && picture->clearAt(picture->fromScreen(screen)));
}

bool qvButton::touchBegan(const Touch& touch) {
    if (!shown()) return false;
    if (!forced(touch.at) && (!contains(touch.at) || (isIgnoreOpacity_ && clearAt(touch.at)))) return false;
    if (glides(*this)) return false;
    if (finger_ || !touch.seen) return true;
    finger_ = touch.finger;
    calls_ = touchEnabled_;
    giveWay();
    if (touchEnabled_) {
        stopLongpress();
        if (options_.longpress)
            longpress_ = run(
                seq(wait(kLongpressDelay),
                    forever(seq(wait(kLongpressInterval), call([this] { options_.clickCallback(*this); })))));
        setLightEnable(true);
        options_.touchBeginCallback(*this, touch.at);
    }
    playSound();
    return true;
}

void qvButton::touchMoved(const Touch& touch) {
    if (!touchEnabled_ || finger_ != touch.finger) return;
    if (!touch.isNear()) setLightEnable(false);  // who drags presses nothing
    options_.touchMoveCallback(*this, touch.at, touch.at - touch.before);
}

void qvButton::touchEnded(const Touch& touch) {
    if (finger_ != touch.finger) return;
    finger_.reset();
    comeBack();
    stopLongpress();
    setLightEnable(false);
    if (!touchEnabled_ || !calls_) return;
    const bool inside = contains(touch.at) || forced(touch.at);
    options_.touchEndCallback(*this, touch.at, inside);
    if (!inside || !touch.seen || !touch.isNear() || dragged(*this)) return;
    press();
}

qvButton* qvButton::around(Node* node) {
    while (node && !dynamic_cast<qvButton*>(node)) node = node->parent();
    return static_cast<qvButton*>(node);
}

void qvButton::click() {
    if (!touchEnabled_) return;
    const Vec2 middle = screenBox().middle();
    options_.touchBeginCallback(*this, middle);
    options_.touchEndCallback(*this, middle, true);
    press();
}

void qvButton::press() {
    if (options_.clickCallback && !options_.quick && !options_.longpress) meant();
    options_.clickCallback(*this);
}

void qvButton::giveWay() {
    if (!options_.isScale) return;
    pressed_ = true;
    if (selectSprite_)
        showPicture(true);
    else
        scaleTo(actionScaleValue_);
}

void qvButton::comeBack() {
    if (!pressed_) return;
    pressed_ = false;
    if (selectSprite_)
        showPicture(selected_);
    else
        scaleTo(1);
}

void qvButton::scaleTo(float scale) {
    stop(scaling_);
    scaling_ = run(seq(qv::scaleTo(scale, kScaleTime), call([this] { scaling_ = 0; })));
}

void qvButton::showPicture(bool selected) {
    selectSprite_->setVisible(selected);
    if (normalSprite_) normalSprite_->setVisible(!selected);
}

void qvButton::stopLongpress() {
    stop(longpress_);
    longpress_ = 0;
}

void qvButton::playSound() const {
    if (!buttonSound_ || options_.silent) return;
    if (ButtonSound* sound = ButtonSound::find()) sound->play();
}

void qvButton::setTouchEnabled(bool on) { touchEnabled_ = on; }

void qvButton::setSelected(bool on) {
    if (!selectSprite_) return;
    selected_ = on;
    showPicture(on);
    touchEnabled_ = !on;
}

bool qvButton::isSelected() const { return selectSprite_ && selectSprite_->visible(); }
void qvButton::setSwallowTouchesEnable(bool on) { setSwallow(touchListener_, on); }

void qvButton::setDarkEnabled(bool on) {
    if (darkEnabled_ == on) return;
    darkEnabled_ = on;
    for (Node* picture : {normalSprite_, static_cast<Node*>(selectSprite_)})
        if (picture) on ? qvdisplay::lockNode(*picture) : qvdisplay::lightNode(*picture);
}

void qvButton::setUsable(bool on) {
    setTouchEnabled(on);
    setDarkEnabled(!on);
}

void qvButton::setScale9SpriteDarkNode(bool on) {
    if (on && options_.isScale9 && normalSprite_) qvdisplay::alphaSprite(*normalSprite_);
}

void qvButton::setLightEnable(bool on) {
    if (!options_.isLight || !normalSprite_ || darkEnabled_) return;
    on ? qvdisplay::whiteLightNode(*normalSprite_) : qvdisplay::recoveryNode(*normalSprite_);
}

void qvButton::setButtonOpacity(int opacity) {
    if (normalSprite_) normalSprite_->setOpacity(opacity);
    if (selectSprite_) selectSprite_->setOpacity(opacity);
}

void qvButton::setColor3b(Colour colour) {
    if (normalSprite_) normalSprite_->setColour(colour);
}

void qvButton::setFlippedX(bool on) {
    for (Node* picture : {normalSprite_, static_cast<Node*>(selectSprite_)})
        if (Sprite* sprite = dynamic_cast<Sprite*>(picture)) sprite->setFlip(on, false);
}

void qvButton::setNormalSprite(std::string_view picture) {
    if (normalSprite_) normalSprite_->remove();
    normalSprite_ = place<Sprite>(*this, {size().w / 2, size().h / 2}, kByMiddle, picture);
}

void qvButton::setNormalTexture(std::string_view picture) {
    if (Sprite* sprite = dynamic_cast<Sprite*>(normalSprite_)) sprite->setPicture(picture);
}

void qvButton::setLook(Look look) { setNormalTexture(pictureOf(look)); }

void qvButton::setSelectTexture(std::string_view picture) {
    if (selectSprite_) selectSprite_->setPicture(picture);
}

void qvButton::setButtonText(std::string_view text) {
    btnLable_->setText(text);
    fitText();
}
void qvButton::setButtonTextColor(Colour colour) { btnLable_->setTextColour(colour); }

void qvButton::showRedDot(int count, RedDotOptions options) {
    if (redDotBack_) redDotBack_->remove();
    redDotBack_ = place<Sprite>(*this, Vec2{size().w, size().h} + options.offset, kByMiddle, "home/pa_redpoint.png");
    redDotBack_->setScale(options.scale);
    redDotBack_->setZ(1000);
    redDotLabel_ = place(
        *redDotBack_, qvdisplay::newLabel2("", {.size = gameSys::fontSize18, .outline = 0, .kern = 1}),
        {redDotBack_->size().w / 2 + 1, redDotBack_->size().h / 2 - 2});
    redDotLabel_->setVisible(options.numvis);
    updateRedDot(count);
}

void qvButton::updateRedDot(int count) {
    if (!redDotBack_) return;
    redDotNum_ = count;
    redDotBack_->setVisible(count > 0);
    if (count <= 0) return;
    redDotLabel_->setText(std::to_string(count));
    fit(*redDotLabel_, redDotBack_->size().w - 6);
}

}  // namespace qv
