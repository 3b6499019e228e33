#include "app/controller/lineup/FightLineupTeamCtrl.h"

#include <algorithm>

#include "app/controller/lineup/FormationView.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/army/FormationParts.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{900, 560}, kBoard{880, 452};
constexpr float kBoardBottom = 98, kButtons = 50;
constexpr Vec2 kDot{-6, -6};

// Both, and what a finger that means one of them may touch.
Rect around(const Rect& one, const Rect& other) {
    constexpr float kReach = 25;
    const float left = std::min(one.x, other.x) - kReach, bottom = std::min(one.y, other.y) - kReach;
    return {
        left, bottom, std::max(one.x + one.w, other.x + other.w) + kReach - left,
        std::max(one.y + one.h, other.y + other.h) + kReach - bottom};
}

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
    taught_ = !qvGuideManager::checkGuide(kGUIDE_ID_NEWBIE, 3);
    load();
}

void FightLineupTeamCtrl::addBoard() {
    board_ = place(*window_.content, formationGround(kBoard), {kWindow.w / 2, kBoardBottom}, kByBottom);
    formation_ = place<FormationView>(*board_, {kBoard.w / 2, kBoard.h / 2 - 15}, kByMiddle, Formation::Board);
    formation_->setScale(0.8f);
    formation_->setVisible(false);
    formation_->exchanged = [this](int from, int onto) {
        team_.exchange(from, onto);
        show();
        if (!taught_) taught();
    };
    attack_ = place<AttackPlate>(*board_, {kBoard.w / 2, kBoard.h - 26}, kByMiddle);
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
        Vec2{52, kBoard.h - 48},
        ButtonOptions{.normalPath = "home/home_btn_2.png", .clickCallback = [this] { openPage(); }});
    Node& content = *window_.content;
    best_ = content.add<qvButton>(
        Vec2{130, kButtons},
        ButtonOptions{.normalPath = "home/btn_bz_0.png", .text = I18N("一键上兵"), .clickCallback = [this] { arm(); }});
    best_->setVisible(false);
    fight_ = content.add<qvButton>(
        Vec2{kWindow.w - 130, kButtons},
        ButtonOptions{.normalPath = "home/btn_bz_1.png", .text = I18N("战 斗"), .clickCallback = [this] { setOut(); }});
    fileTaskButton(taskSys::FightLineupTeamCtrl_MaxAtk_ID, best_);
    fileTaskButton(taskSys::FightLineupTeamCtrl_ZDBT_ID, fight_);
    fileTaskButton(taskSys::FightLineupTeamCtrl_ZDBT1_ID, fight_);
}

void FightLineupTeamCtrl::load() {
    formation_->setVisible(false);
    attack_->setVisible(false);
    const auto use = [this](const Value& reply) {
        team_.load(reply["data"]);
        loaded_ = true;
        show();
        best_->setVisible(true);
        const bool canImprove = team_.canImprove();
        best_->showRedDot(canImprove ? 1 : 0, {.offset = kDot});
        if (!canImprove && team_.hasIdleHero()) gqvAlertManager().createAlertView1(team_.whyIdle());
        if (!taught_) teach();
    };
    sendRequest(
        serverApi::game_team, {{"team_type", gameSys::kTEAM_TYPE_HOME}, {"id", stage_["id"]}}, use, {},
        {.isOverride = Same::Replace});
}

void FightLineupTeamCtrl::show() {
    formation_->setVisible(true);
    attack_->setVisible(true);
    formation_->show(team_.cells());
    attack_->show(team_.attack());
}

void FightLineupTeamCtrl::arm() {
    best_->updateRedDot(0);
    if (!loaded_) return;
    team_.arm();
    if (team_.hasIdleHero()) gqvAlertManager().createAlertView1(team_.whyIdle());
    show();
    exeTaskNext();
}

// The page arranges the saved team, so it comes with what has been changed here.
void FightLineupTeamCtrl::openPage() {
    const auto open = [](const Value&) {
        pushScreen("LineupTeamCtrl", {{"team_type", gameSys::kTEAM_TYPE_HOME}, {"fromPage", "FightLineupTeamCtrl"}});
    };
    if (!loaded_ || !team_.changedForFight()) return open({});
    const auto saved = [this, open](const Value& reply) {
        team_.saved(reply["data"]["team_data"]);
        open({});
    };
    sendRequest(
        serverApi::game_do_team_swap, {{"team_index", team_.saveText()}, {"team_type", gameSys::kTEAM_TYPE_HOME}},
        saved);
}

// They may be on a march, wounded, or forgotten at home.
void FightLineupTeamCtrl::setOut() {
    if (!loaded_ || !team_.standsAlone()) return fight();
    gqvAlertManager().ask(I18N("大半英雄没有带上士兵。就这样出战吗？"), scope().wrap([this] { fight(); }));
}

void FightLineupTeamCtrl::fight() {
    const int type = stage_["stage_type"].integer();
    const bool elite = type == gameSys::STAGE_TYPE_COPY;
    if (!elite && type != gameSys::STAGE_TYPE_DEFAULT && type != gameSys::STAGE_TYPE_NORMAL &&
        type != gameSys::STAGE_NORMAL_LIST)
        return;
    if (hand_) return fightAsTaught();
    Value parm = Value::record({{elite ? "stage_id" : "id", stage_["id"]}});
    const bool isLesson = qvGuideManager::checkGuide(kGUIDE_ID_NEWBIE, 3);  // the server knows how it ends
    if (loaded_ && !isLesson && team_.changedForFight())
        parm.merge({{"team_index", team_.saveText()}, {"team_type", gameSys::kTEAM_TYPE_HOME}});
    fight_->setTouchEnabled(false);
    const auto begins = [this](const Value&) { hint_->setVisible(false); };
    const auto refused = [this](const Value&) { fight_->setTouchEnabled(true); };
    sendRequest(elite ? serverApi::fight_stage_copy : serverApi::fight_stage_normal, parm, begins, refused);
}

// He trusts his general: what was to be shown is done, and he sees it before the battle begins.
void FightLineupTeamCtrl::fightAsTaught() {
    constexpr double kLook = 1.5;
    team_.exchange(1, 2);
    show();
    taught();
    gqvAlertManager().createAlertView1(I18N("敌人从中路来，上排的英雄换到了中排"));
    fight_->setTouchEnabled(false);
    run(seq(wait(kLook), call([this] { fight(); })));
}

// The tutorial: a hand glides from the first hero to the second. On the board nothing else can be done but this
// exchange.
void FightLineupTeamCtrl::teach() {
    const FormationCell &first = formation_->cell(1), &second = formation_->cell(2);
    if (first.kind() != CellKind::Hero || second.kind() != CellKind::Hero) return taught();
    if (hand_) return;
    formation_->allowExchange(1, 2);
    hand_ = formation_->add(createGlidingHand(first.position(), second.position()));
    hand_->setZ(10);
    const Rect both = around(first.screenBox(), second.screenBox());
    lesson_.lay(
        {.rect = both,
         .noClear = true,
         .elsewhere = {best_, fight_, page_},
         .text = qvGuideManager::getGuide(kGUIDE_ID_NEWBIE)["lineup"]["content"].text(),
         .textSize = {270, 0},
         .textOffPoint = {-10, both.h / 2},
         .textAnchorPoint = {1, 0.5f}});
    gqvGuideManager().setGuideIconVisible(false);
}

void FightLineupTeamCtrl::taught() {
    taught_ = true;
    lesson_.release();
    if (Node* hand = std::exchange(hand_, nullptr)) hand->remove();
    formation_->allowExchange(0, 0);
    exeTaskNext();
}

// Who has just read that a hero had better wait for soldiers is not shown the way into the fight.
Node* FightLineupTeamCtrl::getTaskButton(int step, const Value& task) {
    const bool arms = step == taskSys::FightLineupTeamCtrl_MaxAtk_ID, canImprove = team_.canImprove();
    const bool due = taught_ && (arms ? canImprove : canImprove || !team_.hasIdleHero());
    return due ? PopCtrl::getTaskButton(step, task) : nullptr;
}

}  // namespace qv
