#include "app/controller/battle/FightCtrl.h"

#include <algorithm>

#include "app/controller/battle/BattleField.h"
#include "app/controller/battle/FightBar.h"
#include "app/controller/battle/FightOverCtrl.h"
#include "app/controller/battle/SpeedButton.h"
#include "app/guide/qvGuideManager.h"
#include "app/message/award/StoryView.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/navigation/WatchedFrom.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvResourceManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/sound/qvSoundManager.h"
#include "base/Log.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/shop.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kLowButtons = 30;  // their middle; the chat floats above

std::shared_ptr<const fight::FightRecord> readRecord() {
    const fight::ReadRecord read = fight::readFightRecord(FIGHT_DATA);
    for (const std::string& note : read.notes) printLine("battle: " + note);
    return read.record ? read.record : std::make_shared<const fight::FightRecord>();
}

constexpr const char *kStory = "story", *kChat = "chatctrl";

// What the server has fought from a seed goes here as it went there, where nobody knows the pictures.
fight::BattleSetup setupOf(std::shared_ptr<const fight::FightRecord> record) {
    const Value seed = FIGHT_DATA["info"]["seed"];
    return {
        .record = std::move(record),
        .art = seed.present() ? std::make_shared<const fight::BattleArt>() : nullptr,
        .seed = static_cast<std::uint32_t>(seed.whole(static_cast<std::int64_t>(Loop::get().clock.steady() * 1000)))};
}

}  // namespace

void leaveBattle(int stageType) {
    gqvResourceManager().releaseFightRes();
    const auto go = [](const std::string& scene, const Value& argument = {}) {
        return hasScene(scene) && gqvSceneManager().replaceSceneWithName(scene, argument);
    };
    if (stageType == gameSys::kFIGHT_ARENA && go("ArenaScene")) return;
    if (stageType == gameSys::kFIGHT_MAP && WatchedFrom::get().comeBack()) return;
    Value stage = SEL_STAGE_DATA["stage_type"].present() ? SEL_STAGE_DATA.copy() : Value();
    if (stage["stage_type"].is(gameSys::STAGE_TYPE_NORMAL)) stage.set("stage_type", gameSys::STAGE_NORMAL_LIST);
    if (stageType != gameSys::kFIGHT_ARENA && go("StageScene", stage)) return;
    go("HomeScene");
}

FightCtrl::FightCtrl() : PageCtrl("FightCtrl"), record_(readRecord()) {
    setSize(Stage::get().view());
    qvGuideManager::get().clear();
    field_ = &BattleField::showIn(*this, setupOf(record_));
    auto* bar = place<FightBar>(*this, {size().w / 2, size().h}, kByTop, record_->info, field_->battle());
    field_->onEvent([this, bar](const fight::Event& event) {
        bar->follow(event);
        if (event.kind == fight::Event::Finished) handOver();
    });
    addButtons();

    if (!SCRIPT_DATA["script1"].present()) {
        start();
        return;
    }
    auto* story = add<StoryView>(SCRIPT_DATA["script1"], [this] {
        if (Node* told = child(kStory)) told->remove();
        start();
    });
    story->setName(kStory);
    story->setZ(kOverChat);
}

void FightCtrl::addButtons() {
    add<qvButton>(
        Vec2{size().w - 50, size().h - 80},
        ButtonOptions{.normalPath = "home/btn_bag_zt.png", .scale = 0.5f, .clickCallback = [this] { pause(); }});
    if (record_->info.speed_show)
        place<SpeedButton>(
            *this, {50, kLowButtons}, kByMiddle, *field_, record_->info.speed_limit, SpeedButton::Hint::Arrow);
    if (record_->info.skip_show) addSkipButton();
}

void FightCtrl::addSkipButton() {
    const Vec2 at{size().w - 94, kLowButtons};
    add<qvButton>(at, ButtonOptions{.normalPath = "fight/fight_pass.png", .clickCallback = [this] { skip(); }});
    scrolls_ =
        place(*this, qvdisplay::newLabel2("", gameSys::fontSize18, gameSys::yellowColor), {at.x - 56, at.y}, kByRight);
    showScrolls(record_->info.skip_num);
}

void FightCtrl::skip() {
    if (covered()) return;
    if (field_->battle().decided() && !skipped_) return;  // it has a result already
    if (!record_->info.skip_enable) return gqvAlertManager().createAlertView1(record_->info.skip_info);
    if (!std::exchange(skipped_, true)) field_->battle().stop();
    showScrolls(std::max(record_->info.skip_num - 1, 0));
    report(true, Value{{"sweep", 1}});
}

void FightCtrl::showScrolls(int left) { scrolls_->setText(I18N("跳过卷轴x%d", left)); }

void FightCtrl::handOver() {
    const fight::Outcome& outcome = *field_->battle().outcome();
    Value data = Value::record();
    if (outcome.end != fight::Outcome::TimeOut)
        data.merge(
            {{"dead", outcome.dead},
             {"star", outcome.star},
             {"cur_blood", outcome.curBlood},
             {"total_blood", outcome.totalBlood}});
    report(outcome.end == fight::Outcome::Won, data);
}

void FightCtrl::report(bool won, const Value& data) {
    gqvLayerManager().popByName(name());  // windows over the battle would show through its result
    report_ = {.flag = record_->flag, .won = won, .data = data, .stageType = record_->stage_type};
    sendReport();
}

void FightCtrl::sendReport() {
    if (skipped_ && !scrollUsed_) act(serverApi::fight_skip, {}, [this](const Value&) { scrollUsed_ = true; });
    gqvLayerManager().push(std::make_unique<FightOverCtrl>(*report_));
}

// The report has not been taken: the player leaves, or goes on and sends it again.
void FightCtrl::topCallback() {
    PageCtrl::topCallback();
    if (report_) pause();
}

// A second finger may still hold a button when another has opened a screen.
bool FightCtrl::covered() const { return gqvLayerManager().topLayer() != this; }

void FightCtrl::start() {
    if (Node* chat = child(kChat)) chat->setAsleep(false);
    field_->start();
}

void FightCtrl::onEnter() {
    PageCtrl::onEnter();
    if (Node* chat = child(kChat)) chat->setAsleep(child(kStory));  // nobody reads its comments behind a story
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_Fight);
}

void FightCtrl::freeMemory() {
    PageCtrl::freeMemory();
    if (pauseView_) Stage::get().resumeAll();
    gqvSoundManager().playMainMusic();  // until the next page brings its own
}

// Everything stands still, the rules too, until the player goes on or leaves.
void FightCtrl::pause() {
    if (pauseView_ || covered()) return;
    if (!report_) Stage::get().pauseAll();
    const Vec2 middle{size().w / 2, size().h / 2};
    pauseView_ = add<Node>();
    pauseView_->setSize(size());
    pauseView_->setZ(kOverChat);
    addVeil(*pauseView_);
    const auto addChoice = [&](float x, const char* picture, const char* name, std::function<void()> chosen) {
        constexpr Rect kWithName{-20, -80, 136, 176};
        pauseView_->add<qvButton>(
            middle + Vec2{x, 0},
            ButtonOptions{
                .normalPath = picture, .scale = 1.2f, .forceTouchRect = kWithName, .clickCallback = std::move(chosen)});
        place(*pauseView_, qvdisplay::newLabel2(I18N(name), 30), middle + Vec2{x, -80}, kByTop);
    };
    addChoice(-135, "home/btn_fight_tc.png", "退出战斗", [this] {
        gqvAlertManager().confirm(I18N("确定要退出战斗?"), [this] { leaveBattle(record_->stage_type); });
    });
    addChoice(135, "home/btn_fight_jx.png", "继续战斗", [this] { resume(); });
}

void FightCtrl::resume() {
    if (!pauseView_) return;
    pauseView_->remove();
    pauseView_ = nullptr;
    Stage::get().resumeAll();
    if (report_) sendReport();
}

Value stageChat(int channel, const Value& stage, const Value& type) {
    const Value panel{
        {"title", I18N("关卡")}, {"chat_type", channel}, {"subType", stage}, {"stage_id", stage}, {"type", type}};
    return Value{{"param", Value::list({panel})}, {"paopaoStyle", 1}, {"chatStyle", 2}};
}

Value FightCtrl::getDanmuData() const {
    using namespace gameSys;
    const fight::Info& info = record_->info;
    const bool normal =
        info.stage == STAGE_TYPE_DEFAULT || info.stage == STAGE_TYPE_NORMAL || info.stage == STAGE_TYPE_GUIDE;
    Value chat = stageChat(normal ? 4 : info.stage == STAGE_TYPE_COPY ? 5 : 1, info.stage_id, info.stage);
    if (record_->stage_type == STAGE_TYPE_NORMAL || record_->stage_type == STAGE_TYPE_COPY)
        chat.set("comments", Value{{"stage_id", info.stage_id}, {"type", record_->stage_type}});
    return chat;
}

}  // namespace qv
