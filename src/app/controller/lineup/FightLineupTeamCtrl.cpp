#include "app/controller/lineup/FightLineupTeamCtrl.h"

#include "app/controller/lineup/FormationParts.h"
#include "app/controller/lineup/FormationView.h"
#include "app/guide/qvGuideManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/Battles.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{800, 500}, kBoard{780, 392};
constexpr float kBoardBottom = 98, kButtons = 50;
constexpr Vec2 kDot{-18, -18};

// The first stages' lesson may have him exchange two heroes.
Value lineupLesson() { return qvGuideManager::getGuide(kGUIDE_ID_NEWBIE)["lineup"]; }

}  // namespace

FightLineupTeamCtrl::FightLineupTeamCtrl(Value stage)
    : PopCtrl("FightLineupTeamCtrl", {.size = kWindow}), stage_(std::move(stage)) {
    window_ = setBackGroundType(2, {.board = false});
    addBoard();
    addButtons();
    scope().on(eventSys::NAME_LINEUP_UPDATED, [this](const Value&) {
        loaded_ = false;
        load();
    });
    taught_ = !lineupLesson().present();
    if (!taught_)
        for (qvButton* button : {window_.close, page_, best_, fight_}) button->setUsable(false);
    load();
}

void FightLineupTeamCtrl::addBoard() {
    board_ = place(*window_.content, formationGround(kBoard), {kWindow.w / 2, kBoardBottom}, kByBottom);
    formation_ = place<FormationView>(*board_, {kBoard.w / 2, kBoard.h / 2 - 5}, kByMiddle, Formation::Board);
    formation_->setScale(0.65f);
    formation_->setVisible(false);
    formation_->exchanged = [this](int from, int onto) {
        team_.exchange(from, onto);
        show();
        if (!taught_) taught();
    };
    formation_->allowed = [this](int from, int onto) {
        return lineupLesson().present() ? !taught_ && from == 1 && (onto == 0 || onto == 2) : mayChange();
    };
    attack_ = place<AttackPlate>(*board_, {kBoard.w / 2, kBoard.h - 26}, kByMiddle);
    attack_->setScale(0.65f);
    attack_->setVisible(false);

    hint_ = place(*board_, qvdisplay::createScale9Back2({360, 30}), {kBoard.w / 2, 4}, kByBottom);
    place(
        *hint_, qvdisplay::newLabel2(I18N("『按住、拖动，布置阵容』"), gameSys::fontSize18, gameSys::yellowColor),
        {180, 15});
    hint_->passOpacity(true);
    hint_->run(forever(seq(fadeOut(1.5), wait(0.2), fadeIn(1.5))));
}

void FightLineupTeamCtrl::addButtons() {
    page_ = board_->add<qvButton>(
        Vec2{52, kBoard.h - 48}, ButtonOptions{.normalPath = "home/home_btn_2.png", .clickCallback = [] {
                                                   pushScreen(
                                                       "LineupTeamCtrl", {{"team_type", gameSys::kTEAM_TYPE_HOME},
                                                                          {"fromPage", "FightLineupTeamCtrl"}});
                                               }});
    Node& content = *window_.content;
    best_ = content.add<qvButton>(
        Vec2{130, kButtons},
        ButtonOptions{.normalPath = "home/btn_bz_0.png", .text = I18N("一键上兵"), .clickCallback = [this] { arm(); }});
    best_->setVisible(false);
    fight_ = content.add<qvButton>(
        Vec2{kWindow.w - 130, kButtons},
        ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("战 斗"), .clickCallback = [this] { fight(); }});
    fight_->setVisible(false);  // until he sees his team: it lies where he has pressed to come here
    fileTaskButton(taskSys::FightLineupTeamCtrl_MaxAtk_ID, best_);
    fileTaskButton(taskSys::FightLineupTeamCtrl_ZDBT_ID, fight_);
    fileTaskButton(taskSys::FightLineupTeamCtrl_ZDBT1_ID, fight_);
}

void FightLineupTeamCtrl::load() {
    formation_->setVisible(false);
    attack_->setVisible(false);
    const auto use = [this](const Value& data) {
        team_.load(data);
        loaded_ = true;
        show();
        best_->setVisible(true);
        best_->showRedDot(team_.canImprove() ? 1 : 0, {.offset = kDot});
        fight_->setVisible(true);
        if (!taught_) teach();
    };
    ask(serverApi::game_team, {{"team_type", gameSys::kTEAM_TYPE_HOME}, {"id", stage_["id"]}}, use, [this] {
        fight_->setVisible(true);
        letOut();
    });
}

void FightLineupTeamCtrl::show() {
    formation_->setVisible(true);
    attack_->setVisible(true);
    formation_->show(team_.cells());
    attack_->show(team_.attack());
}

void FightLineupTeamCtrl::arm() {
    if (!mayChange()) return;
    best_->updateRedDot(0);
    if (!loaded_) return;
    team_.arm();
    show();
}

// What has been sent into battle stays as it is until the answer has come.
bool FightLineupTeamCtrl::mayChange() const { return fight_->getTouchEnabled(); }

void FightLineupTeamCtrl::fight() {
    fight_->setTouchEnabled(false);
    const int type = stage_["stage_type"].integer();
    const bool elite = type == gameSys::STAGE_TYPE_COPY;
    if (!elite && type != gameSys::STAGE_TYPE_DEFAULT && type != gameSys::STAGE_TYPE_NORMAL &&
        type != gameSys::STAGE_NORMAL_LIST)
        return letOut();
    Value parm = Value::record({{elite ? "stage_id" : "id", stage_["id"]}});
    const bool isLesson = lineupLesson().present();  // the server knows how it ends
    if (loaded_ && !isLesson && team_.changedForFight())
        parm.merge({{"team_index", team_.saveText()}, {"team_type", gameSys::kTEAM_TYPE_HOME}});
    const auto begins = [this](const Value&) {
        hint_->setVisible(false);
        letOut();
    };
    const auto refused = [this] {
        fight_->setTouchEnabled(true);
        letOut();
    };
    if (!askForBattle(
            *this, elite ? serverApi::fight_stage_copy : serverApi::fight_stage_normal, parm, begins, refused))
        refused();
}

// The tutorial: a hand glides from the first hero to the second. Nothing else can be done but this exchange, then
// nothing but fight.
void FightLineupTeamCtrl::teach() {
    constexpr float kBeside = 100;
    const FormationCell &first = formation_->cell(1), &second = formation_->cell(2);
    if (first.kind() != CellKind::Hero || second.kind() != CellKind::Hero) return taught();
    if (lesson_) return;
    lesson_ = formation_->add<Node>();
    lesson_->setZ(10);
    const std::string words = lineupLesson()["content"].text();
    place(
        *lesson_, qvGuideManager::createRichNode(words, {335, 80}, gameSys::fontSize24),
        {first.position().x - kBeside, (first.position().y + second.position().y) / 2}, kByRight);
    lesson_->add(createGlidingHand(first.position(), second.position(), 0));
}

void FightLineupTeamCtrl::taught() {
    taught_ = true;
    if (Node* lesson = std::exchange(lesson_, nullptr)) lesson->remove();
    fight_->setUsable(true);
}

// Nobody is held here by a lesson that cannot go on.
void FightLineupTeamCtrl::letOut() { window_.close->setUsable(true); }

}  // namespace qv
