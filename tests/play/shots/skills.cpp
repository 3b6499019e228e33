// Six moments of every great attack, from the glow on the hero to its last spark.
#include <cmath>
#include <cstdio>

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "battle/Field.h"
#include "engine/Sprite.h"
#include "kit/FxPlayer.h"
#include "kit/face/FigureSizes.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Labels.h"
#include "play/Shots.h"
#include "practice/fight/SkillNames.h"

namespace qv {
namespace {

constexpr Vec2 kHero{300, 165}, kFoe{570, 150};  // feet of the caster, middle of the army that he strikes

UnitFigure* stand(Node& field, Unit unit, const Value& record, float scale, bool enemy, Vec2 foot) {
    auto* figure = field.add<UnitFigure>(unit, record, UnitOptions{.scale = scale, .enemy = enemy});
    figure->setAnchor({0.5f, 0});
    figure->setPosition(foot);
    figure->setScale(static_cast<float>(fight::getAngleScale(foot.y)));
    figure->setZ(static_cast<float>(fight::kFieldHeight) - foot.y);
    if (enemy) figure->setDirection(1);
    return figure;
}

fight::FxBox boxOf(const UnitFigure& figure) {
    const Vec2 foot = figure.position();
    const Size size = figure.size();
    return {{foot.x, foot.y + figure.scaleY() * size.h / 2}, size.w, size.h, figure.scaleY()};
}

// One moment, `share` of the way through the effect; below 0 it still glows.
void addStill(Node& page, int skill, Vec2 corner, double share) {
    constexpr Size kStill{376, 317};
    constexpr float kZoom = 0.68f;
    Clip* window = page.add<Clip>(kStill);
    window->setPosition(corner);
    Node* field = window->add<Node>();
    field->setScale(kZoom);
    field->setPosition({-170 * kZoom, 20});
    Sprite* land = field->add<Sprite>("fight/background/stage_1_0.png");
    land->setAnchor({0, 0});
    land->setPosition({0, -90});
    land->setZ(-1000);
    ColourBox* dark = field->add<ColourBox>(Colour{0, 0, 0, 190}, Size{1400, 900});
    dark->setPosition({0, -90});
    dark->setZ(-900);
    dark->setVisible(false);

    UnitFigure* hero = stand(*field, Unit::Hero, Value::parse(R"({"ico": 101})").value(), 0.352f, false, kHero);
    UnitFigure* foe =
        stand(*field, Unit::Hero, Value::parse(R"({"ico": 214})").value(), 0.352f, true, {kFoe.x - 60, kFoe.y - 15});
    const Value soldier = Value::parse(R"({"ico": 201, "army_type": 1, "race": 2})").value();
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 3; ++row)
            stand(
                *field, Unit::Soldier, soldier, 0.5f, true,
                {kFoe.x - 20 + 37 * static_cast<float>(column) + 15 * static_cast<float>(2 - row),
                 kFoe.y - 50 + 33 * static_cast<float>(row)});
    Node* army = field->add<Node>();
    army->setSize({180, 100});
    army->setAnchor({0.5f, 0.5f});
    army->setPosition(kFoe);
    army->setZ(static_cast<float>(fight::kFieldHeight) - kFoe.y + 50);

    fight::FxScene scene{.caster = boxOf(*hero), .enemy = boxOf(*foe), .aniScale = 1.6};
    scene.targets.push_back(fight::FxBox{{kFoe.x, kFoe.y}, 180, 100});
    fight::FightRecord fought;  // tells which sheets are to be measured
    fought.teams[0].emplace_back().hero.attack_2.attack = skill;
    fight::FxPlan plan = planEffect(*fight::findCast(skill), scene, *FigureSizes::get().battleArt(fought));
    const double release = plan.times.releaseAt;
    double over = release;
    for (const fight::FxShown& shown : plan.sprites)
        if (std::isfinite(shown.end)) over = std::max(over, shown.end);
    auto* player = field->add<FxPlayer>(std::move(plan), FxPlaces{field, hero, {army}});
    player->stopActions();
    player->onSignal([dark](const fight::FxSignal& signal) {
        if (signal.kind == fight::FxSignal::Darken) dark->setVisible(true);
        if (signal.kind == fight::FxSignal::Lighten) dark->setVisible(false);
    });
    const double now = share < 0 ? release * 0.6 : release + (over - release) * share;
    player->showAt(now);
    char text[40];
    std::snprintf(text, sizeof text, "%.2f", now);
    window->add(qvdisplay::newLabel2(text, 15))->setPosition({24, 12});
}

void addStills(int skill) {
    Node* page = gqvSceneManager().getCurScene()->add<Node>();
    page->add<ColourBox>(Colour{12, 18, 24, 255}, Size{1136, 640});
    constexpr double kShares[] = {-1, 0.12, 0.28, 0.45, 0.62, 0.82};
    for (int i = 0; i < 6; ++i)
        addStill(*page, skill, {2 + 378 * static_cast<float>(i % 3), i < 3 ? 321.0f : 2.0f}, kShares[i]);
    Label* name = page->add(qvdisplay::newLabel2(std::to_string(skill) + " " + skillName(skill), 22));
    name->setPosition({80, 622});
}

// The fifteen skills that monsters of the world map show, each on a tile of its own, half a second into it.
const Shot previews(
    "SkillPreviews",
    [](Player& player) {
        Node* page = gqvSceneManager().getCurScene()->add<Node>();
        page->add<ColourBox>(Colour{96, 116, 70, 255}, Size{1136, 640});
        int place = 0;
        for (const fight::FxCast& cast : fight::allCasts()) {
            Node* view = page->add<Node>();
            view->setSize({256, 128});
            view->setScale(0.8f);
            if (!previewSkill(*view, cast.id)) {
                view->remove();
                continue;
            }
            view->setPosition({12 + 224 * static_cast<float>(place % 5), 470 - 205 * static_cast<float>(place / 5)});
            page->add(qvdisplay::newLabel2(skillName(cast.id), 15))
                ->setPosition({112 + 224 * static_cast<float>(place % 5), 455 - 205 * static_cast<float>(place / 5)});
            ++place;
        }
        player.wait(0.62);
    },
    Player::At::EmptyScene);

const std::vector<Shot> skills = [] {
    std::vector<Shot> shots;
    for (const fight::FxCast& cast : fight::allCasts())
        shots.emplace_back(
            "Skill_" + std::to_string(cast.id),
            [skill = cast.id](Player& player) {
                addStills(skill);
                player.wait(0.5);
            },
            Player::At::EmptyScene);
    return shots;
}();

}  // namespace
}  // namespace qv
