#include "app/controller/battle/FieldSigns.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "constant/I18N.h"
#include "engine/DigitLabel.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FacePictures.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr double kHeroMoment = 0.5, kSoldiersMoment = 0.9;  // real seconds in which blows count as one
constexpr double kWordMoment = 0.35;
constexpr float kGreat = 2, kNames = 10;  // z of great attacks' numbers and of names; all else is gone in a moment
constexpr int kNameSteps = 10, kNameColumns = 14;
constexpr Colour kOwnEdge{16, 48, 120}, kEnemyEdge{120, 16, 6};

std::size_t placeOf(const fight::UnitState& unit) {
    return static_cast<std::size_t>(unit.army) * 2 + (unit.hero ? 0 : 1);
}

// The signs from "+" to "9" stand side by side in their picture.
std::unique_ptr<DigitLabel> newNumber(const std::string& amount, const char* picture) {
    constexpr float kSigns = '9' - '+' + 1;
    const FrameRef signs = findPicture(picture);
    return qvdisplay::newLabelAtals(
        amount, picture, signs ? Size{signs->full.w / kSigns, signs->full.h} : Size{1, 1}, '+');
}

}  // namespace

FieldSigns::FieldSigns(const fight::BattleSim& battle) : battle_(battle), tallies_(battle.armies().size() * 2) {}

void FieldSigns::addBlood(const fight::Event& event, Vec2 head) {
    const fight::UnitState& unit = battle_.units()[static_cast<std::size_t>(event.unit)];
    const Kind kind = event.value > 0 ? Healed : event.id > 0 ? GreatHurt : Hurt;
    Tally& tally = tallies_[placeOf(unit)][kind];
    if (tally.blows++ == 0) tally.since = now_;
    tally.sum += event.value;
    tally.heads = tally.heads + head;
}

void FieldSigns::showGathered(double seconds) {
    now_ += seconds;
    for (std::size_t i = 0; i < tallies_.size(); ++i) {
        for (const Kind kind : {GreatHurt, Hurt, Healed}) {
            Tally& tally = tallies_[i][kind];
            const double moment = kind == GreatHurt ? 0 : i % 2 == 0 ? kHeroMoment : kSoldiersMoment;
            if (tally.blows == 0 || now_ - tally.since < moment) continue;
            if (showNumber(tally, kind, i))
                tally = {};
            else
                tally.since = now_ + 0.1 - moment;
        }
    }
    std::erase_if(waiting_, [this](const Waiting& word) {
        const fight::UnitState& hero = battle_.units()[static_cast<std::size_t>(word.hero)];
        const Vec2 foot{static_cast<float>(hero.at.x), static_cast<float>(hero.at.y)};
        return !hero.alive || writeWord(word.name, foot + word.body, word.rise);
    });
}

bool FieldSigns::findRoom(Vec2& middle, Room room, int steps, int columns) {
    constexpr float kStep = 12, kTop = 480;      // above are the bars of the sides
    constexpr float kLeft = 132, kRight = 1268;  // beyond, narrow screens show nothing until they are dragged
    std::erase_if(written_, [](const Written& written) { return !written.node; });
    const bool isName = columns > 0;
    const auto taken = [&](Vec2 at) {
        return std::ranges::any_of(written_, [&](const Written& written) {
            if (isName && written.node.get()->z() < kGreat) return false;
            const Vec2 way = written.node.get()->position() - at;
            const float ahead = written.top - written.node.get()->position().y - room.rise;
            const float nearer = std::max(way.y < 0 ? ahead : -ahead, 0.0f);  // the lower one catches up with the upper
            return std::abs(way.x) < (written.size.w + room.size.w) / 2 &&
                   std::abs(way.y) < (written.size.h + room.size.h) / 2 + nearer;
        });
    };
    const float half = room.size.h / 2;
    middle.y = std::min(middle.y, kTop - half);
    const Vec2 wanted = middle;
    float least = std::numeric_limits<float>::infinity();
    for (int column = -columns; column <= columns; ++column) {
        for (int step = steps; step >= -steps; --step) {
            const Vec2 way{static_cast<float>(column) * room.size.w / 4, static_cast<float>(step) * kStep};
            const Vec2 at = wanted + way;
            const float far = way.x * way.x + way.y * way.y;
            const bool isSeen = at.x - room.size.w / 2 >= kLeft && at.x + room.size.w / 2 <= kRight;
            if (far >= least || at.y + half > kTop || (isName && !isSeen) || taken(at)) continue;
            least = far;
            middle = at;
        }
    }
    return std::isfinite(least);
}

void FieldSigns::write(std::unique_ptr<Node> sign, Vec2 at, Room room, float z, Action course) {
    Node* written = place(*this, std::move(sign), at);
    written->setZ(z);
    written->run(seq(std::move(course), removeSelf()));
    written_.push_back({written, room.size, at.y + room.rise});
}

// Great attacks have the largest numbers, mere scratches the smallest. Of two armies that fight on one spot, each has
// its numbers on its own side. One that finds no room waits, and grows.
bool FieldSigns::showNumber(const Tally& tally, Kind kind, std::size_t whose) {
    constexpr float kRise = 14;
    constexpr double kPop = 0.12, kReads = 0.45, kFades = 0.25, kWound = 0.05;
    const bool hero = whose % 2 == 0;
    const fight::ArmyState& army = battle_.armies()[whose / 2];
    double blood = 0;  // of all that the number speaks of
    for (int i = army.first; i < army.first + army.count; ++i)
        if (const fight::UnitState& unit = battle_.units()[static_cast<std::size_t>(i)]; unit.hero == hero)
            blood += unit.maxBlood;
    const double share = blood > 0 ? std::abs(tally.sum) / blood : 1;
    const float height = kind == GreatHurt ? 30 : 16 + 6 * static_cast<float>(std::min(share / kWound, 1.0));
    const float aside = army.side == fight::Side::Left ? -30.0f : 30.0f;
    const std::string amount = std::to_string(static_cast<long long>(tally.sum));
    auto number =
        kind == Healed ? newNumber("+" + amount, "icon/numblood_2.png") : newNumber(amount, "icon/numblood_1.png");
    const float scale = height / number->size().h;
    const Room room{{number->size().w * scale, height}, 2 * kRise};
    Vec2 at = tally.heads * (1 / static_cast<float>(tally.blows)) + Vec2{aside, hero ? 26.0f : 14.0f};
    if (!findRoom(at, room, kind == GreatHurt ? 4 : 2)) return false;
    if (kind != Healed && army.own) number->setColour({255, 120, 110});  // what hurts is red
    number->setScale(scale * 1.3f);
    write(
        std::move(number), at, room, (kind == GreatHurt ? kGreat : 0) + static_cast<float>(hero),
        seq(scaleTo(scale, kPop, ease::out), moveBy({0, kRise}, kReads),
            together(moveBy({0, kRise}, kFades), fadeOut(kFades))));
    return true;
}

// His face, too: names alone do not tell a newcomer who of all these acts. Soldiers, who act by the dozen, have none.
void FieldSigns::showCast(fight::UnitId id, Vec2 head) {
    const fight::UnitState& caster = battle_.units()[static_cast<std::size_t>(id)];
    const std::string& name = caster.record->attack_2.name;
    if (name.empty() || !caster.hero) return;
    constexpr float kFace = 40, kEdge = 2, kGap = 6;
    const bool own = battle_.armies()[static_cast<std::size_t>(caster.army)].own;
    const Colour edge = own ? kOwnEdge : kEnemyEdge;
    auto words = qvdisplay::newLabel2(
        name, {.size = 28,
               .name = std::string(gameSys::fontName_FZHuPo),
               .color = own ? Colour{255, 232, 140} : Colour{255, 190, 160},
               .outline = 3,
               .outlineColor = edge});
    auto sign = std::make_unique<Node>();
    sign->setSize({kFace + kGap + words->size().w, kFace});
    sign->passOpacity(true);
    place(
        *sign, std::make_unique<ColourBox>(own ? Colour{90, 170, 255} : Colour{255, 90, 70}, Size{kFace, kFace}),
        {kFace / 2, kFace / 2});
    auto* face = place<Sprite>(
        *sign, {kFace / 2, kFace / 2}, kByMiddle,
        getCardPathByType(faceKind::kHero, Value{{"ico", caster.record->ico}}));
    if (face->size().w > 0) face->setScale((kFace - 2 * kEdge) / face->size().w);
    place(*sign, std::move(words), {kFace + kGap, kFace / 2}, kByLeft);

    constexpr float kOverMelee = 455;  // where it hides neither fighters nor numbers
    Vec2 at{head.x, kOverMelee};
    const Room room{sign->size()};
    findRoom(at, room, kNameSteps, kNameColumns);
    sign->setScale(0.4f);
    write(
        std::move(sign), at, room, kNames,
        seq(scaleTo(1.15f, 0.12, ease::out), scaleTo(1, 0.08), wait(0.9), fadeOut(0.25)));
}

void FieldSigns::showFall(fight::UnitId last, Vec2 head) {
    const fight::UnitState& fallen = battle_.units()[static_cast<std::size_t>(last)];
    const fight::ArmyState& army = battle_.armies()[static_cast<std::size_t>(fallen.army)];
    const bool own = army.own;
    const std::string hero = battle_.units()[static_cast<std::size_t>(army.first)].record->name;
    auto words = qvdisplay::newLabel2(
        I18N("%s 败退", hero), {.size = 24,
                                .color = own ? Colour{255, 120, 100} : Colour{255, 226, 120},
                                .outline = 3,
                                .outlineColor = own ? kEnemyEdge : kOwnEdge});
    const Room room{words->size(), 20};
    findRoom(head, room, kNameSteps, kNameColumns);
    write(std::move(words), head, room, kNames, seq(wait(1.4), together(moveBy({0, room.rise}, 0.4), fadeOut(0.4))));
}

void FieldSigns::showWord(const fight::Event& event, Vec2 body, float rise) {
    const fight::UnitState& unit = battle_.units()[static_cast<std::size_t>(event.unit)];
    if (!unit.hero) {
        std::erase_if(words_, [&](const Word& word) { return now_ - word.at >= kWordMoment; });
        const bool said = std::ranges::any_of(
            words_, [&](const Word& word) { return word.army == unit.army && word.name == event.name; });
        if (said) return;
        words_.push_back({unit.army, std::string(event.name), now_});
        const fight::Point centre = battle_.armies()[static_cast<std::size_t>(unit.army)].centre;
        body = {static_cast<float>(centre.x), static_cast<float>(centre.y)};
        writeWord(event.name, body, rise);
        return;
    }
    const bool waits = std::ranges::any_of(
        waiting_, [&](const Waiting& word) { return word.hero == event.unit && word.name == event.name; });
    if (waits || writeWord(event.name, body, rise)) return;
    const Vec2 foot{static_cast<float>(unit.at.x), static_cast<float>(unit.at.y)};
    waiting_.push_back({event.unit, std::string(event.name), body - foot, rise});
}

bool FieldSigns::writeWord(std::string_view name, Vec2 body, float rise) {
    constexpr float kScale = 0.75f;
    auto word = std::make_unique<Sprite>("skill/buffer/ef_" + std::string(name) + ".png");
    word->setScale(kScale);
    const Room room{{word->size().w * kScale, word->size().h * kScale}, rise};
    if (!findRoom(body, room, 6)) return false;
    write(std::move(word), body, room, 1, moveBy({0, rise}, 0.5));
    return true;
}

}  // namespace qv
