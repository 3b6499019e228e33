#include "app/controller/campaign/StageDetailCtrl.h"

#include <algorithm>

#include "app/controller/campaign/Chapters.h"
#include "app/controller/campaign/EliteStages.h"
#include "app/controller/campaign/StageParts.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/DetailWindow.h"
#include "app/sound/qvSoundManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Size kLeft{300, 510}, kRight{500, 510};
constexpr float kButtons = 50;  // middle of the buttons
constexpr int kSweeps = 2;      // an elite stage that can be swept too

// Where a painted hero stands best: larger ones are drawn smaller, wide ones further to the right.
struct Portrait {
    float scale;
    Vec2 away;
    std::vector<int> heroes;
};
const std::vector<Portrait>& portraits() {
    static const std::vector<Portrait> all = {
        {0.65f, {30, 0}, {913}},
        {0.65f, {40, 0}, {323}},
        {0.7f, {-10, 0}, {315}},
        {0.7f, {20, 0}, {911, 914, 922, 931}},
        {0.7f, {30, 0}, {415, 932, 933}},
        {0.7f, {40, 0}, {215, 319, 332, 407}},
        {0.8f, {20, 0}, {901, 903, 923}},
        {0.8f, {35, 0}, {405}},
        {0.8f, {40, 0}, {201, 204, 301, 309, 310, 401, 403}},
        {0.8f, {90, -100}, {316}},
        {0.85f, {30, 0}, {214}},
        {0.9f, {0, 0}, {217}},
        {0.9f, {10, 0}, {924}},
        {0.9f, {20, 0}, {306}},
        {0.9f, {30, 0}, {313}},
        {0.9f, {40, 0}, {212, 302, 304, 324, 331, 333, 408, 410, 904}},
        {0.9f, {50, 0}, {317}},
        {1, {0, 30}, {224}},
        {1, {30, 0}, {107, 321}},
        {1, {40, 0}, {208, 322, 329, 402, 404}},
        {1, {50, 0}, {312, 320, 406}},
    };
    return all;
}

Portrait getHeroScaleAndPoint(const Value& stage) {
    const int hero = stage["ico"].integer();
    for (const Portrait& portrait : portraits())
        if (std::ranges::find(portrait.heroes, hero) != portrait.heroes.end()) return portrait;
    return {1, {}, {}};
}

}  // namespace

StageDetailCtrl::StageDetailCtrl(Value defStageData, const Value& parmData)
    : PopCtrl("StageDetailCtrl"), defStageData_(std::move(defStageData)), wanted_(parmData["sub_stage_id"]) {
    initView();
    const bool elite = isElite(defStageData_["stage_type"]);
    ask(
        elite ? serverApi::stage_copy_sub_list : serverApi::stage_normal_info, Value{{"id", defStageData_["id"]}},
        [this, elite](const Value& data) { elite ? createHighStage(data) : createEasyStage(data); },
        [this] { closeSelf(); });
}

void StageDetailCtrl::initView() {
    const DetailWindow window = addDetailWindow(*this, kLeft, kRight);
    left_ = window.left;
    right_ = window.right;
}

void StageDetailCtrl::addFight(Vec2 middle, int task, std::function<void()> pressed) {
    constexpr float kBeside = 15;  // the sign stands before the words
    auto* button = (content_ ? content_ : right_)
                       ->add<qvButton>(
                           middle, ButtonOptions{
                                       .look = Look::Main,
                                       .text = I18N("挑 战"),
                                       .offset = {kBeside, 0},
                                       .clickCallback = std::move(pressed)});
    place<Sprite>(*button, {kBeside + 10, button->size().h / 2}, kByMiddle, "home/ico_zhan.png")->setScale(0.5f);
    fileTaskButton(task, button);
    fileTaskButton(taskSys::StageDetailCtrl_FightLineupTeamCtrl_ID, button);
}

// The line-up goes on from the record of the list: it knows the kind of stage.
void StageDetailCtrl::fight(const Value& stage) { pushScreen("FightLineupTeamCtrl", stage); }

// One stage of a normal chapter

void StageDetailCtrl::createEasyStage(const Value& data) {
    addHolder(data);
    addSpoils(*right_, data, kRight.h - 20);
    addSweepBox(data);
    constexpr float kMiddle = kRight.w / 2, kFight = 80;
    addCost(*right_, {kMiddle - 110, kFight}, I18N("体力消耗"), "home/ico_ap.png", data["ap"]);
    addFight({kMiddle + 90, kFight}, taskSys::StageDetailCtrl_TZ_ID, [this] { fight(defStageData_); });
}

void StageDetailCtrl::addHolder(const Value& data) {
    constexpr float kMiddle = kLeft.w / 2, kFloor = 110;
    auto name = qvdisplay::newLabel2(defStageData_["stage_name"], gameSys::fontSize24);
    fit(*place(*left_, std::move(name), {kMiddle, kLeft.h - 40}), kLeft.w - 30);
    const auto warning = [&](const std::string& text, float y) {
        fit(*place(*left_, qvdisplay::newLabel2(text, gameSys::fontSize18, gameSys::redColor), {kMiddle, kLeft.h - y}),
            kLeft.w - 30);
    };
    if (const Value foes = data["foes"]; foes.present()) {
        warning(I18N("敌方战力%s", foes["power"].text()) + "  " + foes["troops"].text(), 72);
        warning(foes["note"].text(), 96);
    }
    place<Sprite>(*left_, {kMiddle, kFloor}, kByMiddle, "home/table.png");
    constexpr float kRim = 9, kFeet = kFloor - 22;  // wide figures end at the panel's rim
    Node* inside = place<Clip>(*left_, {kRim, kFeet}, kByBottomLeft, Size{kLeft.w - 2 * kRim, kLeft.h - kFeet});
    place<UnitFigure>(*inside, {kMiddle - kRim, 0}, kByBottom, Unit::Hero, data, UnitOptions{.scale = 0.9f});
    const int places = std::clamp(data["t_star"].integer(), 0, 3);
    for (int i = 1; i <= places; ++i) {
        const Vec2 at{kLeft.w * static_cast<float>(i) / 4, 45};
        place<Sprite>(*left_, at, kByMiddle, "home/star_0.png");
        if (i <= data["star"].num()) place<Sprite>(*left_, at, kByMiddle, "home/star_1.png");
    }
    if (data["star"].num() < places)
        place(*left_, qvdisplay::newLabel2(data["star_rule"], gameSys::fontSize14, gameSys::darkColor), {kMiddle, 21});
}

void StageDetailCtrl::addSweepBox(const Value& data) {
    constexpr Size kBox{470, 130};
    Node* box = place(*right_, qvdisplay::createScale9Back2(kBox), {kRight.w / 2, 205});
    constexpr float kMiddle = kBox.w / 2;
    if (data["t_star"].num() > data["star"].num()) {
        place<Sprite>(*box, {kMiddle, 85}, kByMiddle, "home/lock.png");
        place(
            *box,
            qvdisplay::newLabel2(
                I18N("达成%d星可以解锁扫荡功能", data["t_star"].integer()), gameSys::fontSize18, gameSys::darkColor),
            {kMiddle, 35});
        return;
    }
    const Node* caption =
        place(*box, qvdisplay::newLabel2(I18N("跳过卷轴"), gameSys::fontSize20, gameSys::darkColor), {30, 82}, kByLeft);
    auto* scroll = place<Sprite>(*box, {40 + caption->size().w, 82}, kByLeft, "home/gh_hz.png");
    scrolls_ = place(
        *box, qvdisplay::newLabel2("", gameSys::fontSize20), {48 + caption->size().w + scroll->size().w, 82}, kByLeft);
    place(
        *box, qvdisplay::newLabel2(I18N("*扫荡不消耗士兵数量"), gameSys::fontSize16, gameSys::redColor), {30, 30},
        kByLeft);
    const auto addWay = [&](float y, int diff, const std::string& text) {
        return box->add<qvButton>(
            Vec2{kBox.w - 80, y},
            ButtonOptions{
                .look = Look::Go, .scale = 0.9f, .text = text, .clickCallback = [this, diff, id = data["id"]] {
                    sweep(id, diff);
                }});
    };
    fileTaskButton(taskSys::StageDetailCtrl_SD1_ID, addWay(93, kOnce, I18N("扫荡")));
    addWay(37, kTenTimes, I18N("扫荡x10"));
    showScrolls(data["skip_fight"]);
    followScrolls(*scrolls_.get(), defStageData_["id"]);
    scope().on(eventSys::STAGE_DETAIL_DATA, [this](const Value& left) { showScrolls(left["s"]); });
}

void StageDetailCtrl::showScrolls(const Value& left) {
    if (scrolls_) scrolls_.get()->setText("x" + left.text("0"));
}

void StageDetailCtrl::sweep(const Value& id, int diff) {
    const Value stage{{"id", id}, {"name", defStageData_["stage_name"]}};
    const auto swept = [page = Weak(this), stage, diff](const Value& data) {
        if (!data["result"].present()) return;
        if (page) page.get()->showScrolls(data["skip_fight"]);
        if (diff == kOnce)
            pushScreen("FightOverCtrl", data);
        else
            pushScreen("SweepCtrl", Value{{"data", data}, {"stage", stage}});
    };
    sweepStage(serverApi::fight_sweep_normal, Value{{"diff", diff}, {"id", id}}, swept);
}

// An elite chapter

void StageDetailCtrl::createHighStage(const Value& data) {
    const Value stages = data["list"];
    std::size_t selected = static_cast<std::size_t>(std::max(0, data["select"].integer(1) - 1));
    for (std::size_t i = 0; i < stages.size(); ++i)
        if (wanted_.present() && stages.at(i)["id"].sameText(wanted_)) selected = i;
    if (selected >= stages.size()) selected = 0;
    const Size panel = left_->size();
    stages_ = place<EliteStages>(
        *left_, {panel.w / 2, panel.h / 2}, kByMiddle, Size{panel.w - 24, panel.h - 30}, stages, selected,
        [this](const Value& stage) { showStage(stage); });
    showStage(stages_->selected());
}

void StageDetailCtrl::showStage(const Value& stage) {
    if (content_) content_->remove();
    content_ = nullptr;
    if (!stage.present()) return;
    wanted_ = stage["id"];
    content_ = right_->add<Node>();
    content_->setSize(kRight);
    describe(stage);
    addSpoils(*content_, stage, kRight.h - 215);
    addWays(stage);
}

void StageDetailCtrl::describe(const Value& stage) {
    const Portrait portrait = getHeroScaleAndPoint(stage);
    constexpr float kText = 225, kRim = 8, kHeight = 215, kMiddle = 150;  // he ends at the panel's rim and the spoils
    Node* inside =
        place<Clip>(*content_, {kRim, kRight.h - kHeight}, kByBottomLeft, Size{kText - kRim, kHeight - kRim});
    auto hero = std::make_unique<UnitFigure>(Unit::Hero, stage, UnitOptions{.scale = portrait.scale});
    Vec2 at = Vec2{-kRim, kHeight - kMiddle} + portrait.away;
    const float highest = kHeight - kRim - hero->headHeight() + hero->size().h / 2;  // tall ones lose their feet
    at.y = std::min(at.y, highest);
    place(*inside, std::move(hero), at, kByLeft);
    auto name = qvdisplay::newLabel2(stage["stage_name"], gameSys::fontSize24, gameSys::yellowColor);
    fit(*place(*content_, std::move(name), {kText, kRight.h - 40}, kByLeft), kRight.w - kText - 50);
    place(
        *content_, qvdisplay::newRichText({247, 147}, stage["stage_sname"].text(), {.size = gameSys::fontSize18}),
        {kText, kRight.h - 70}, kByTopLeft);
}

// To fight there, and to sweep it once it is mastered; none to a stage that is locked.
void StageDetailCtrl::addWays(const Value& stage) {
    if (!stage["sweep"].present()) return;
    const bool sweeps = stage["sweep"].is(kSweeps);
    const float middle = kRight.w / 2, fight = sweeps ? middle + 115 : middle;
    addCost(*content_, {fight, kButtons + 40}, I18N("消耗"), "home/ico_ap.png", stage["need_ap"]);
    addFight({fight, kButtons - 10}, taskSys::StageDetailCtrl_TZ1_ID, [this, stage] { fightElite(stage); });
    if (!sweeps) return;
    addCost(*content_, {middle - 150, kButtons + 40}, I18N("消耗"), "home/ico_ap.png", stage["need_ap"]);
    addCost(*content_, {middle - 60, kButtons + 40}, "", "home/gh_hz.png", "1");
    fileTaskButton(
        taskSys::StageDetailCtrl_SD_ID,
        content_->add<qvButton>(
            Vec2{middle - 115, kButtons - 10},
            ButtonOptions{
                .look = Look::Go, .text = I18N("扫 荡"), .clickCallback = [this, stage] { sweepElite(stage); }}));
}

void StageDetailCtrl::sweepElite(const Value& stage) {
    const auto swept = [page = Weak(this), id = stage["id"]](const Value& data) {
        const Value left = data["result"]["remaining_time"];
        if (!data["result"].present()) return;
        if (page && left.present()) page.get()->stages_->setTimes(id, left);
        pushScreen("FightOverCtrl", data);
    };
    sweepStage(serverApi::fight_sweep_copy, Value{{"stage_id", stage["id"]}}, swept);
}

void StageDetailCtrl::fightElite(Value stage) {
    if (stage["stage_time"].present() && stage["stage_time"].num(1) == 0)
        return gqvAlertManager().createAlertView1(I18N("今日挑战次数已用完!"));
    stage.set("stage_type", defStageData_["stage_type"]);
    fight(stage);
}

Node* StageDetailCtrl::getTaskButton(int step, const Value& task) {
    const Value stage = task["sub_stage"], shown = stages_ ? stages_->selected()["id"] : defStageData_["id"];
    if (!stage.present() || shown.sameText(stage)) return PopCtrl::getTaskButton(step, task);
    return stages_ && stages_->isOpen(stage) ? stages_ : nullptr;
}

void StageDetailCtrl::bringIntoView(int, const Value& task) {
    if (stages_) stages_->select(task["sub_stage"]);
}

void StageDetailCtrl::topCallback() {
    PopCtrl::topCallback();
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_Guanka);
}

}  // namespace qv
