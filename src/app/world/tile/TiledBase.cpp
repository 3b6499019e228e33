#include "app/world/tile/TiledBase.h"

#include "app/player/ServerTime.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {
std::string nameOf(const std::string& sheet) { return "state" + sheet; }
}  // namespace

TiledBase::TiledBase(const Value& cell, Node* badges) : cell_(cell), badges_(badges) {
    setSize({kWidth, kHeight});
    setAnchor(kByMiddle);
    passOpacity(true);
}

Sprite* TiledBase::showPicture(const std::string& file, Vec2 at, Vec2 anchor) {
    texture_ = place<Sprite>(*this, at, anchor, file);
    return texture_;
}

Node* TiledBase::addBadge() {
    if (!badges_) return nullptr;
    badge_ = badges_->add<Node>();
    badge_->setSize(size());
    badge_->setAnchor(kByMiddle);
    badge_->setPosition(position());
    badge_->passOpacity(true);
    return badge_;
}

void TiledBase::addLevelInfo(Vec2 at) {
    if (!badge_) return;
    level_ = place<Sprite>(*badge_, at, kByMiddle, "world/lv_bg.png");
    level_->setScale(0.9f);
    auto* number = place(
        *level_, qvdisplay::newLabelAtals(cell_["lev"].integer(1), "home/num_lv_1.png", {13, 21}),
        {level_->size().w / 2, level_->size().h / 2});
    number->setScale(cell_["lev"].num() > 9 ? 0.85f : 1);
}

void TiledBase::standAt(Vec2 at) {
    setPosition(at);
    if (badge_ && badge_->parent() == badges_) badge_->setPosition(at);
}

void TiledBase::updateValue(const Value& cell) {
    cell_ = cell;
    update();
}

void TiledBase::setItemVisible(bool visible) {
    setVisible(visible);
    if (badge_) badge_->setVisible(visible);
}

Rect TiledBase::getBoundingBox() const {
    const float zoom = parent() ? (parent()->toScreen({1, 0}) - parent()->toScreen({})).length() : 1;
    return {position().x - size().w / 2, position().y - size().h / 2, size().w * zoom, size().h * zoom};
}

Size TiledBase::getTextureSize() const {
    if (!texture_) return size();
    return {texture_->size().w * texture_->scaleX(), texture_->size().h * texture_->scaleY()};
}

Rect TiledBase::pictureBox() const { return texture_ ? texture_->box() : Rect{0, 0, size().w, size().h}; }

void TiledBase::showAction(std::function<void()> done) {
    if (done) done();
}

void TiledBase::removeSelf(bool animated, std::function<void()> done) {
    if (badge_) badge_->remove();
    badge_ = level_ = nullptr;
    if (animated) return dissolve(std::move(done));
    remove();
}

void TiledBase::dissolve(std::function<void()> done) {
    auto* light = place<Sprite>(*this, {kWidth / 2, kHeight / 2 + lightUp_}, kByMiddle);
    light->setScale(lightScale_);
    light->run(playFrames("world/yiji_remove_ani.plist"));
    const double length = playFrames("world/yiji_remove_ani.plist").length();
    run(
        seq(wait(length), call([this] { qvdisplay::fadeTo(*this, 0, 0.3); }), wait(0.3), call([done = std::move(done)] {
                if (done) done();
            }),
            qv::removeSelf()));
}

Value TiledBase::stateOf(int state) const {
    for (const Value& entry : cell_["status_data"].rows())
        if (entry["status"].is(state) && entry["endTime"].num() > qvdisplay::serverTime()) return entry;
    return {};
}

void TiledBase::endState(const std::string& sheet) {
    if (Node* effect = child(nameOf(sheet))) effect->remove();
}

Sprite* TiledBase::addState(int state, const std::string& sheet, Vec2 at, Vec2 anchor) {
    const std::string name = nameOf(sheet);
    if (child(name)) return nullptr;
    auto* effect = place<Sprite>(*this, at, anchor);
    effect->setName(name);
    effect->run(forever(seq(playFrames(sheet), call([this, effect, state] {
                                if (stateOf(state).present()) return;
                                effect->remove();
                                update();
                            }))));
    return effect;
}

}  // namespace qv
