#include "app/world/tile/TiledMonster.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string>

#include "app/player/ServerTime.h"
#include "app/player/qvDataManager.h"
#include "app/sound/qvSoundManager.h"
#include "app/world/MapPlates.h"
#include "app/world/March.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Countdown.h"
#include "kit/FxPlayer.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kMonsterScale = 0.4f, kBossScale = 1;
constexpr float kSmall = 0.31f;         // the figures of armies
constexpr float kPace = 6, kStep = 40;  // points a second; how far a monster strolls
constexpr double kReturn = 0.5;
constexpr int kFiend = 6004;
constexpr float kFiendScale = 1.5f, kAboveAll = 1048576;

// Pictures of the fiend's that follow each other.
FrameList numbered(const std::string& name, int first, int last) {
    std::vector<std::string> pictures;
    for (int i = first; i <= last; ++i) {
        const std::string number = (i < 10 ? "0" : "") + std::to_string(i);
        pictures.push_back("world/guidebossatk/" + name + number + ".png");
    }
    return FrameList(pictures);
}

}  // namespace

TiledMonster::TiledMonster(const Value& cell, Node* badges)
    : TiledMonster(cell, badges, {kMonsterScale, {kWidth / 2, 30}, kSmall}) {
    if (!badges) return;
    badge_ = add<Node>();  // walks with him
    badge_->setSize(size());
    addLevelInfo({kWidth / 2 - 40, 40});
}

TiledMonster::TiledMonster(const Value& cell, Node* badges, Look look)
    : TiledBase(cell, badges), dice_(static_cast<std::uint64_t>(cell["id"].whole())) {
    auto* shadow = place<Sprite>(*this, look.foot, kByMiddle, "world/card_role_shadow.png");
    shadow->setZ(-1);
    shadow->setScale(2 * look.scale);
    figure_ = place<UnitFigure>(
        *this, look.foot, kByBottom, Unit::Hero, cell, UnitOptions{.scale = look.scale, .detail = look.detail});
}

Size TiledMonster::getTextureSize() const { return {pictureBox().w, pictureBox().h}; }

// Some are higher than their boxes.
Rect TiledMonster::pictureBox() const {
    const Rect box = figure_->box();
    return {box.x, box.y, box.w, std::max(box.h, figure_->headHeight())};
}

// The boxes of figures are those of men; crowns and legs reach further.
bool TiledMonster::covers(Vec2 onMap) const {
    constexpr float kBreadth = 0.9f;  // of their height
    const Rect box = pictureBox();
    const float width = std::max(box.w, kBreadth * box.h);
    return Rect{box.middle().x - width / 2, box.y, width, box.h}.contains(
        onMap - position() + Vec2{kWidth / 2, kHeight / 2});
}

void TiledMonster::runDefaultAction() {
    if (strolls_) return;
    strolls_ = true;
    stopActions();
    if (defaultPoint_ == Vec2{}) defaultPoint_ = position();
    walk();
}

void TiledMonster::walk() {
    const bool rests = dice_.randNumber(2) == 0;
    constexpr std::array<Vec2, 4> kWays{{{-kStep, -kStep}, {kStep, -kStep}, {kStep, kStep}, {-kStep, kStep}}};
    const Vec2 goal = rests ? defaultPoint_ : defaultPoint_ + kWays[static_cast<std::size_t>(dice_.randNumber(4))];
    if (rests) act("stand");
    run(
        seq(wait(rests ? 3 + dice_.randNumber(3) : 0), call([this, goal] {
                act("run");
                updateDirection(goal);
            }),
            moveTo(goal, static_cast<double>((goal - position()).length() / kPace)), call([this] { walk(); })));
}

void TiledMonster::act(std::string_view action, bool loops) {
    figure_->setPace(action == "attack" ? 0.8f : 1);
    figure_->play(action, loops);
}

void TiledMonster::updateDirection(Vec2 goal) { figure_->setDirection(goal.x < position().x ? 1 : 2); }

void TiledMonster::attack(Node& army) {
    if (defaultPoint_ == Vec2{}) defaultPoint_ = position();
    strolls_ = false;
    stopActions();
    updateDirection(army.position());
    act("run");
    run(seq(moveTo(defaultPoint_, kReturn), call([this] { act("attack"); })));
    figure_->onHit([this] { previewSkill(*this, cell()["skill_id"].integer(), qvDataManager::getFightTimeScale()); });
}

TiledGHBoss::TiledGHBoss(const Value& cell, Node* badges)
    : TiledMonster(cell, badges, {kBossScale, {kWidth / 2, 0}, kBossScale}) {
    auto* light = place<Sprite>(*this, {kWidth / 2, -100}, kByBottom);
    light->setZ(-1);
    light->setScale(2);
    light->run(forever(playFrames("cardRole/cardHero/card_1_" + cell["ico"].text() + "/ani.plist")));
    if (addBadge()) addBars();
}

void TiledGHBoss::runDefaultAction() {
    stopActions();
    act("stand");
}

void TiledGHBoss::addBars() {
    constexpr float kName = 80, kBlood = 60, kTime = 43;
    place(*badge_, createNameBand(230), {kWidth / 2, kName});
    place(
        *badge_,
        qvdisplay::newLabel2("Lv" + cell()["lev"].text("1") + " " + cell()["name"].text(), 16, getNameColor(cell())),
        {kWidth / 2, kName});
    const auto bar = [this](float y, const char* fill, Label*& text) {
        auto* made = place<Progress>(*badge_, {kWidth / 2, y}, kByMiddle, "home/load_exp_0.png", fill);
        made->setScale(0.8f);
        text = place(*badge_, qvdisplay::newLabel2("", 13), {kWidth / 2, y});
        return made;
    };
    blood_ = bar(kBlood, "home/load_exp_6.png", bloodText_);
    time_ = bar(kTime, "home/load_exp_3.png", timeText_);
    place<Sprite>(*badge_, {kWidth / 2 - time_->size().w * 0.4f - 16, kTime}, kByMiddle, "home/icon_time.png")
        ->setScale(0.7f);
    everySecond(*badge_, [this] { update(); });
}

void TiledGHBoss::update() {
    if (!blood_) return;
    const double blood = cell()["blood"].num(100), now = qvdisplay::serverTime(), left = cell()["endTime"].num() - now;
    blood_->setPercent(percent(blood, 100));
    bloodText_->setText(numberText(blood) + "%");
    time_->setPercent(percent(left, cell()["total_time"].num()));
    timeText_->setText(qvdisplay::formatTime(std::max(0.0, left), qvdisplay::Hours::Always));
    if (left > 0 || removing_ || !cell()["endTime"].present()) return;
    removing_ = true;
    Loop::get().events.dispatch(eventSys::WORLD_BOSS_REMOVE, cell()["id"]);
}

namespace {

Value fiend(const Value& cell) {
    Value record = cell.copy();
    record.set("ico", kFiend);
    return record;
}

}  // namespace

TiledGuideBoss::TiledGuideBoss(const Value& cell, Node* badges)
    : TiledMonster(fiend(cell), badges, {kFiendScale, {kWidth / 2, 30}}) {}

void TiledGuideBoss::runDefaultAction() {
    if (attacked_) return act("stand");
    auto* smoke = place<Sprite>(*this, {kWidth / 2 - 20, kHeight / 2 + 200}, kByMiddle);
    smoke->setZ(-1);
    smoke->setScale(3);
    smoke->run(forever(playFrames(numbered("lwptg_", 0, 9))));
    figure_->onHit([this] { breathe(); });
    act("attack", false);
}

// One breath follows the other; an army that has come is struck after the last.
void TiledGuideBoss::breathe() {
    setZ(kAboveAll);
    gqvSoundManager().playEffect("sound/bboss_penghuo.mp3");
    const FrameList fire("world/guidebossatk/guide_boss_ph.plist");
    addFire(fire, {kWidth / 2 + 600, kHeight / 2 + 60}, 3);
    run(seq(wait(playFrames(fire).length()), call([this] { attacked_ ? strike() : act("attack", false); })));
}

void TiledGuideBoss::strike() {
    act("stand");
    gqvSoundManager().playEffect("sound/dabossskill.mp3");
    addFire(FrameList("world/guidebossatk/guide_boss_atk_0.plist"), {kWidth / 2, kHeight / 2 + 170}, 7);
    run(seq(wait(1.1), call([this] {
                addFire(numbered("lwgj_", 7, 21), {0, kHeight / 2 + 20}, 7)->setZ(-1);
                if (Node* map = parent()->parent())  // the ground shakes
                    map->run(seq(moveBy({10, -10}, 0.1), moveBy({-10, 10}, 0.1)));
            })));
}

Node* TiledGuideBoss::addFire(FrameList frames, Vec2 at, float scale) {
    auto* fire = place<Sprite>(*this, at, kByMiddle);
    fire->setScale(scale);
    fire->run(seq(playFrames(std::move(frames)), qv::removeSelf()));
    return fire;
}

void TiledGuideBoss::attack(Node& /*army*/) { attacked_ = true; }

}  // namespace qv
