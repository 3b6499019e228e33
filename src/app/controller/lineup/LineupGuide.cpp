#include "app/controller/lineup/LineupGuide.h"

#include "app/controller/lineup/FormationParts.h"
#include "app/controller/lineup/FormationView.h"
#include "app/controller/lineup/HeroShelf.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr int kFromAbove = 2, kFromBelow = 3;  // pointers

bool givesSoldiers() { return qvGuideManager::checkGuide(kGUIDE_ID_TEAM_ARMY); }
bool placesHero() { return qvGuideManager::checkGuide(kGUIDE_ID_TEAM_HERO); }

}  // namespace

void LineupGuide::wait() {
    if (givesSoldiers() || placesHero()) hold_.lay();
}

void LineupGuide::failed() {
    hold_.release();
    if (givesSoldiers() || placesHero()) gqvGuideManager().clear();
}

int LineupGuide::onlyCell() const {
    return placesHero() ? qvGuideManager::getGuide(kGUIDE_ID_TEAM_HERO)["parm"]["pos"].integer() : 0;
}

bool LineupGuide::heroesStay() const { return givesSoldiers(); }

void LineupGuide::loaded(const LineupParts& parts) {
    parts_ = parts;
    hold_.release();
    if (givesSoldiers() && returns_ == 0) {
        const FormationCell& first = parts_.formation->cell(1);
        if (first.kind() != CellKind::Hero) return;
        gqvGuideManager().createCoverByRect({.rect = first.screenBox(),
                                             .text = qvGuideManager::getGuide(kGUIDE_ID_TEAM_ARMY)["content2"].text(),
                                             .textSize = {160, 35},
                                             .textOffPoint = {0, first.screenBox().h / 2},
                                             .textAnchorPoint = {1, 0.5f}});
    } else if (placesHero()) {
        showPlacing();
    }
}

// A hand glides from the new hero to his place, and nothing but him can be touched.
void LineupGuide::showPlacing() {
    const Value wanted = qvGuideManager::getGuide(kGUIDE_ID_TEAM_HERO)["parm"];
    const int place = wanted["pos"].integer();
    const Node* hero = parts_.shelf->cellOf(wanted["card_id"]);
    if (!hero || place < 1 || place > kTeamCells) return;
    parts_.shelf->holdStill();
    const Rect from = hero->screenBox();
    gqvGuideManager().createCoverByRect({.rect = from, .noClear = true});
    gqvGuideManager().setGuideIconVisible(false);
    hand_ = parts_.page->add(
        createGlidingHand(parts_.page->fromScreen(from.middle()),
                          parts_.page->fromScreen(parts_.formation->cell(place).screenBox().middle())));
    hand_.get()->setZ(100);
}

void LineupGuide::placed() {
    if (!placesHero()) return;
    if (hand_) hand_.get()->remove();
    parts_.best ? point(parts_.best, kFromAbove, true) : toSave();
}

void LineupGuide::cameBack() {
    if (++returns_ == 1 && givesSoldiers() && parts_.best) point(parts_.best, kFromAbove, false, "content3", {260, 50});
}

void LineupGuide::armed() {
    if (placesHero())
        toSave();
    else if (givesSoldiers() && parts_.save && parts_.save->visible())
        point(parts_.save, kFromAbove, true, "content4", {170, 35});
}

void LineupGuide::toSave() {
    parts_.save->setVisible(true);
    gqvGuideManager().kGUIDE_HOME_TASK_STATUS = true;
    point(parts_.save, kFromAbove, true);
}

void LineupGuide::saved() {
    if (givesSoldiers() || placesHero() || gqvGuideManager().kGUIDE_HOME_TASK_STATUS)
        point(parts_.back, kFromBelow, false);
    else
        gqvGuideManager().clear();
}

void LineupGuide::point(qvButton* button, int icon, bool stays, const char* text, Size size) {
    GuideCover cover{.rect = qvGuideManager::getRect(button), .noClear = stays, .iconType = icon};
    if (text) {
        cover.text = qvGuideManager::getGuide(kGUIDE_ID_TEAM_ARMY)[text].text();
        cover.textSize = size;
        cover.textOffPoint = {0, cover.rect.h / 2};
        cover.textAnchorPoint = {1, 0.5f};
    }
    gqvGuideManager().createCoverByRect(std::move(cover));
}

}  // namespace qv
