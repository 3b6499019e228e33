#include "app/controller/campaign/ChapterButton.h"

#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr int kBoxReady = 2, kBoxTaken = 3;
constexpr float kStarPlate = 50, kBeside = 50, kBelow = 30;

ChapterLock lockOf(const Campaign& campaign, int number, int reached) {
    const bool allLocked = campaign.tag == kEliteCampaign.tag && STAGE_DATA["copy_lock"].is(1);
    if (number - 1 <= reached) return allLocked ? ChapterLock::Next : ChapterLock::Open;
    return number - 1 == reached + 1 && !allLocked ? ChapterLock::Next : ChapterLock::Far;
}

std::string boxPicture(const Value& number, bool open) {
    return "stage/box_" + number.text("1") + (open ? "_2.png" : "_1.png");
}

ButtonOptions withPicture(ButtonOptions options, const Value& chapter) {
    options.normalPath = "stage/list_map_" + chapter["id"].text() + ".png";
    options.swallowTouches = false;
    options.isLight = true;
    return options;
}

}  // namespace

ChapterButton::ChapterButton(
    const Campaign& campaign, const Value& chapter, int number, Place place, ButtonOptions options)
    : qvButton(place.middle, withPicture(std::move(options), chapter)),
      campaign_(campaign),
      id_(chapter["id"]),
      number_(number),
      reached_(STAGE_DATA[campaign.progress].integer()),
      name_(place.name),
      handle_(qv::place<Node>(*this, {size().w / 2, size().h / 2}, kByMiddle)),
      lock_(lockOf(campaign, number, reached_)) {
    handle_->setSize({120, 90});
    setIgnoreOpacityEnable(true);
    setBtnTag(id_.integer());
    setData(chapter);
    setTouchEnabled(lock_ != ChapterLock::Far);
    if (lock_ == ChapterLock::Open) addOpen(chapter);
    if (lock_ == ChapterLock::Next) addLock();
}

void ChapterButton::addOpen(const Value& chapter) {
    if (isNewest()) {
        qv::place<Sprite>(*this, name_, kByMiddle, "home/dtz_down.png");
        qv::place<Sprite>(*this, name_, kByMiddle)
            ->run(forever(playFrames("animation/home/stage_map_name_back.plist", 0.1)));
    }
    const Label* name = qv::place(*this, qvdisplay::newLabel2(chapter["name"], gameSys::fontSize20), name_);
    if (campaign_.tag == kEliteCampaign.tag) return addElite(chapter);
    if (chapterProgress(campaign_, id_)["remind"].is(1))
        qv::place<Sprite>(*this, name_ - Vec2{name->size().w / 2 + 4, 0}, kByRight, "home/pa_redpoint.png")
            ->setScale(0.5f);
    addNormal(chapter);
}

void ChapterButton::addNormal(const Value& chapter) {
    auto* plate = qv::place<Sprite>(*this, name_ - Vec2{0, kStarPlate}, kByMiddle, "stage/bg_xx.png");
    const Vec2 middle{plate->size().w / 2, plate->size().h / 2};
    qv::place<Sprite>(*plate, middle - Vec2{26, 0}, kByMiddle, "home/star_1.png")->setScale(0.7f);
    stars_ = qv::place(*plate, qvdisplay::newLabel2("", gameSys::fontSize18), middle + Vec2{10, 0});
    qv::place<Sprite>(
        *this, name_ + Vec2{kBeside, -kBelow}, kByMiddle, "book/book_" + chapter["magic_ico"].text() + ".png")
        ->setScale(0.5f);
}

void ChapterButton::addElite(const Value& chapter) {
    constexpr float kHero = 0.2f;
    qv::place<UnitFigure>(*this, name_ - Vec2{0, 35}, kByMiddle, Unit::Hero, chapter, UnitOptions{.scale = kHero});
    const Vec2 line = name_ - Vec2{0, 68};
    const Label* caption =
        qv::place(*this, qvdisplay::newLabel2(I18N("挑战次数"), gameSys::fontSize18), line + Vec2{10, 0}, kByRight);
    tries_ = qv::place(*this, qvdisplay::newLabel2("", gameSys::fontSize18), caption->position() + Vec2{4, 0}, kByLeft);
}

void ChapterButton::addLock() {
    auto* plate = qv::place<Sprite>(*this, name_, kByMiddle, "stage/bg_xx.png");
    qv::place<Sprite>(*plate, {plate->size().w / 2, plate->size().h / 2}, kByMiddle, "home/lock.png")->setScale(0.5f);
    qvdisplay::darkNode(*plate);
}

void ChapterButton::update() {
    if (lock_ != ChapterLock::Open) return;
    const Value progress = chapterProgress(campaign_, id_);
    if (stars_) stars_->setText(progress["star"].text("0"));
    if (!tries_) return;
    if (const Value times = progress["times"]; times.present()) {
        tries_->setText("(" + times["current"].text("0") + "/" + times["total"].text("0") + ")");
        tries_->setTextColour(times["current"].num() <= 0 ? gameSys::redColor : gameSys::yellowColor);
    }
    if (progress["award"].present()) showBox(progress["award"]);
}

void ChapterButton::showBox(const Value& award) {
    const Value status = award["status"], picture = award["box_ico"];
    if (box_ && status.sameText(boxStatus_) && picture.sameText(boxPicture_)) return;
    if (box_) box_->remove();
    boxStatus_ = status;
    boxPicture_ = picture;
    shine_ = nullptr;
    const bool ready = status.is(kBoxReady);
    box_ = add<qvButton>(
        name_ + Vec2{kBeside, -kBelow}, ButtonOptions{
                                            .normalPath = boxPicture(picture, status.is(kBoxTaken)),
                                            .scale = 0.4f,
                                            .touchStatus = ready,
                                            .isScale = false,
                                            .silent = true,
                                            .clickCallback = [this] { boxTapped(); }});
    if (!ready) return;
    shine_ = qv::place<Sprite>(*box_, {box_->size().w / 2, box_->size().h / 2}, kByMiddle);
    shine_->setScale(0.6f);
    shine_->setZ(-1);
    shine_->run(forever(playFrames("animation/starAward/baoxiang1_ani.plist", 0.1)));
}

void ChapterButton::openBox(const Value& picture) {
    if (!box_) return;
    box_->setNormalTexture(boxPicture(picture, true));
    box_->setTouchEnabled(false);
    if (shine_) shine_->setVisible(false);
}

}  // namespace qv
