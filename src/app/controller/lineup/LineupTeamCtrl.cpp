#include "app/controller/lineup/LineupTeamCtrl.h"

#include "app/controller/lineup/FormationParts.h"
#include "app/controller/lineup/FormationView.h"
#include "app/controller/lineup/HeroShelf.h"
#include "app/controller/lineup/LineupSoldierCtrl.h"
#include "app/guide/Guide.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/game.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr Vec2 kDot{-18, -18};

void toast(const Value& text) {
    if (!text.text().empty()) gqvAlertManager().createAlertView1(text);
}

}  // namespace

LineupTeamCtrl::LineupTeamCtrl(const Value& arguments)
    : PageCtrl("LineupTeamCtrl"),
      teamType_(arguments["team_type"].integer(gameSys::kTEAM_TYPE_HOME)),
      fromPage_(arguments["fromPage"].text()) {
    addFormation();
    addButtons();
    Node* above = add<Node>();
    above->setZ(50);
    above->onTouch({.swallow = false, .began = [this](const Touch&) {
                        if (hint_) hint_.get()->remove();
                        return false;
                    }});
    scope().on(eventSys::GUIDE_DATA, [this](const Value&) {
        if (hand_) guidePlacing();  // elsewhere, or no more
    });
    load(teamType_, [this] {
        qvButton* button = best_ ? best_ : home_;
        button->setVisible(true);
        if (home_) home_->showRedDot(1, {.offset = kDot});
    });
}

void LineupTeamCtrl::addFormation() {
    const Size view = Stage::get().view();
    add(formationGround(view));
    formation_ = place<FormationView>(*this, {view.w / 2, view.h / 2}, kByMiddle, Formation::Page);
    formation_->setVisible(false);
    formation_->tapped = [this](int cell) { tapCell(cell); };
    formation_->exchanged = [this](int from, int onto) { exchange(from, onto); };
    formation_->allowed = [](int, int) { return !qvGuideManager::checkGuide(kGUIDE_ID_TEAM_ARMY); };

    attack_ = place<AttackPlate>(*this, {view.w / 2, view.h - 40}, kByMiddle);
    attack_->setVisible(false);

    shelf_ = place<HeroShelf>(*this, {view.w / 2, 0}, kByBottom);
    shelf_->setZ(10);
    shelf_->setVisible(false);
    shelf_->carried = [this](Vec2 finger) { formation_->offer(finger, guidedCell()); };
    shelf_->putBack = [this] { formation_->endOffer(); };
    shelf_->dropped = [this](Vec2 finger, const Value& hero) { drop(finger, hero); };
}

void LineupTeamCtrl::addButtons() {
    const Size view = Stage::get().view();
    const auto button = [&](const char* picture, Vec2 at, void (LineupTeamCtrl::*press)()) {
        auto* made = add<qvButton>(
            at, ButtonOptions{.normalPath = picture, .clickCallback = [this, press] { (this->*press)(); }});
        made->setZ(5);
        return made;
    };
    back_ = button("home/btn_back.png", {view.w - 45, view.h - 45}, &LineupTeamCtrl::back);
    guildbackBtn = back_;
    save_ = button("home/btn_bz_bc.png", {view.w - 65, 285}, &LineupTeamCtrl::save);
    save_->setVisible(false);
    fileTaskButton(taskSys::FightLineupTeamCtrl_SaveTeam_ID, save_);
    const Vec2 below{view.w - 65, 180};
    if (teamType_ == gameSys::kTEAM_TYPE_HOME) {
        best_ = button("home/btn_bz_tb.png", below, &LineupTeamCtrl::arm);
        best_->setVisible(false);
        fileTaskButton(taskSys::FightLineupTeamCtrl_MaxAtk_ID, best_);
    } else {
        home_ = button("home/btn_bz_sx.png", below, &LineupTeamCtrl::takeHomeTeam);
        home_->setVisible(false);
    }
}

void LineupTeamCtrl::load(int team, std::function<void()> then) {
    const auto use = [this, then](const Value& data) {
        texts_ = data;
        team_.load(texts_);
        show();
        shelf_->setVisible(true);
        shelf_->show(team_.heroes());
        if (then) then();
        edited();
        guidePlacing();
    };
    ask(serverApi::game_team, {{"team_type", team}}, use);
}

void LineupTeamCtrl::show() {
    formation_->setVisible(true);
    formation_->show(team_.cells());
    attack_->setVisible(true);
    showHint();
}

// Once, beside the first free cell: what it is for.
void LineupTeamCtrl::showHint() {
    constexpr int kRear = 7;  // from here on there is more room at the right
    constexpr float kGap = 50;
    if (std::exchange(hinted_, true)) return;
    for (int number = 1; number <= kTeamCells; ++number) {
        const FormationCell& cell = formation_->cell(number);
        if (cell.kind() != CellKind::Free) continue;
        const Rect slab = cell.box();
        const bool right = number >= kRear;
        Node* hint = place(
            *formation_, qvGuideManager::createRichNode(texts_["msg5"].text(), {160, 35}),
            {right ? slab.x + slab.w + kGap : slab.x, cell.position().y}, right ? kByLeft : kByRight);
        hint->setZ(20);
        hint_ = hint;
        return;
    }
}

void LineupTeamCtrl::edited() {
    attack_->show(team_.attack());
    if (best_) best_->showRedDot(team_.canImprove() ? 1 : 0, {.offset = kDot});
    save_->setVisible(team_.changed());
}

void LineupTeamCtrl::drop(Vec2 screen, const Value& hero) {
    const int cell = formation_->offer(screen, guidedCell());
    formation_->endOffer();
    if (cell == 0) return;
    if (!team_.place(cell, hero)) return toast(texts_["msg4"]);
    formation_->show(cell, hero);
    shelf_->refresh();
    edited();
    if (!hand_) return;
    guidePlacing();
    placed_ = !hand_;
}

void LineupTeamCtrl::exchange(int from, int onto) {
    team_.exchange(from, onto);
    for (const int cell : {from, onto}) formation_->show(cell, team_.cell(cell));
    edited();
}

void LineupTeamCtrl::tapCell(int cell) {
    const Value hero = team_.cell(cell);
    if (soldiersOn(hero) > 0) {
        team_.takeSoldiers(cell);
        formation_->cell(cell).sendSoldiersOff();
        return edited();
    }
    const auto chosen = [this, cell, hero](const Value& kind, int count) {
        if (!team_.cell(cell).same(hero)) return;  // another team has been loaded meanwhile
        team_.putSoldiers(cell, kind, count);
        formation_->show(cell, hero);
        edited();
    };
    gqvLayerManager().push(std::make_unique<LineupSoldierCtrl>(SoldierChoice{
        .hero = hero,
        .stock = team_.stock(),
        .nobody = texts_["msg1"].text(),
        .tooMany = texts_["msg2"].text(),
        .chosen = scope().wrap(chosen)}));
}

void LineupTeamCtrl::arm() {
    team_.arm();
    formation_->show(team_.cells());
    edited();
    if (!team_.changed() && !team_.hasSoldiers()) toast(texts_["msg1"]);
}

// What he has sent counts as saved until it is refused. Of several answers the one to the newest order tells; if that
// one is lost, nobody knows which team the server has.
void LineupTeamCtrl::save() {
    const int order = ++saves_;
    const auto saved = [this, order](const Value& data) {
        if (const Value team = data["team_data"]; team.present() && order == saves_) team_.saved(team);
        edited();
        Loop::get().events.dispatch(eventSys::NAME_LINEUP_UPDATED);
    };
    const Value team{{"team_index", team_.saveText()}, {"team_type", teamType_}};
    const auto failed = [this, order, before = team_.compareWith(team_.cells().copy())](const Value& refusal) {
        if (order == saves_) team_.compareWith(refusal.present() ? before : Value());
        edited();
    };
    if (!sendRequest(serverApi::game_do_team_swap, team, takesData(saved), failed)) return failed({});
    edited();
}

void LineupTeamCtrl::takeHomeTeam() {
    load(gameSys::kTEAM_TYPE_HOME, [this] {
        home_->updateRedDot(0);
        team_.compareWith({});  // new here as it is
    });
}

void LineupTeamCtrl::back() {
    if (!save_->visible()) return leave();
    gqvAlertManager().confirm(texts_["msg3"].text(), [this] { leave(); });
}

void LineupTeamCtrl::leave() {
    const bool saving = gqvHttpRequestManager().isAsking(scope().number());
    if (saving) Loop::get().events.dispatch(eventSys::NAME_LINEUP_UPDATED);  // nobody will hear the answer
    if (fromPage_ == "FightLineupTeamCtrl" || fromPage_ == "ArenaCtrl") return closeSelf();
    gqvSceneManager().replaceSceneWithName("HomeScene");
}

// The tutorial --------------------------------------------------------------------------------------------------

int LineupTeamCtrl::guidedCell() const {
    const Value wanted = qvGuideManager::getGuide(kGUIDE_ID_TEAM_HERO)["parm"];
    return hand_ && !wanted["force"].is(0) ? wanted["pos"].integer() : 0;
}

// A hand glides from the new hero to his place. Unless it only shows the way, nothing but him can be touched.
void LineupTeamCtrl::guidePlacing() {
    if (hand_) {
        hand_.get()->remove();
        gqvGuideManager().clear();
        shelf_->holdStill(false);
    }
    const Value wanted = qvGuideManager::getGuide(kGUIDE_ID_TEAM_HERO)["parm"];
    const int place = wanted["pos"].integer();
    if (place < 1 || place > kTeamCells || cellKind(team_.cell(place)) == CellKind::Locked) return;
    if (!team_.takes(place, {{"cid", wanted["card_id"]}})) return;  // he could not let go of him
    const Node* hero = shelf_->bring(wanted["card_id"]);
    if (!hero) return;
    shelf_->holdStill(true);
    const Rect from = hero->screenBox();
    if (!wanted["force"].is(0)) {
        gqvGuideManager().createCoverByRect({.rect = from, .noClear = true});
        gqvGuideManager().setGuideIconVisible(false);
    }
    Node* hand = add(createGlidingHand(from.middle(), formation_->cell(place).screenBox().middle()));
    hand->setZ(100);
    hand_ = hand;
}

// The first hero waits for soldiers, if he has none; who has been placed waits for his.
Node* LineupTeamCtrl::getTaskButton(int step, const Value& task) {
    if (step == kWanted) {
        FormationCell& first = formation_->cell(1);
        return first.kind() == CellKind::Hero && soldiersOn(first.record()) == 0 ? &first : nullptr;
    }
    if (step == kDoIt) return placed_ ? best_ : nullptr;
    Node* button = PageCtrl::getTaskButton(step, task);
    return button && button->visible() ? button : nullptr;
}

}  // namespace qv
