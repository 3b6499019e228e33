#include "app/controller/campaign/StageMapCtrl.h"

#include "app/controller/campaign/StageDetailCtrl.h"
#include "app/controller/campaign/StageListCtrl.h"
#include "app/message/award/LevelUpView.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/MoneyView.h"
#include "app/parts/award/PublicPopCtrl.h"
#include "app/player/TableNotes.h"
#include "app/player/qvDataManager.h"
#include "app/sound/qvSoundManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/award.h"
#include "constant/serverApi/game.h"
#include "engine/Stage.h"
#include "kit/Place.h"

namespace qv {

StageMapCtrl::StageMapCtrl(Value defStageData)
    : PageCtrl("StageMapCtrl"), defStageData_(std::move(defStageData)), won_(tables::takePrize()) {
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_Guanka);
    for (const Campaign* campaign : {&kNormalCampaign, &kEliteCampaign})
        leftAt(*campaign) = qvDataManager::readIntegerData(campaign->placeKey);

    const Size view = Stage::get().view();
    map_ = add<CampaignMap>([this](ChapterButton& chapter) { clickStageButton(chapter); });
    place<MoneyView>(*this, {view.w / 2, view.h - 5}, kByTop);
    fileTaskButton(taskSys::StageMapCtrl_PT_ID, addButton("home/home_btn_17.png", {60, view.h - 60}, [this] {
                       show(kNormalCampaign);
                   }));
    fileTaskButton(taskSys::StageMapCtrl_JY_ID, addButton("home/home_btn_18.png", {160, view.h - 60}, [this] {
                       show(kEliteCampaign);
                   }));
    guildbackBtn = addButton("home/btn_back.png", {view.w - 45, view.h - 45}, [this] { back(); });

    show(isElite(defStageData_["stage_type"]) ? kEliteCampaign : kNormalCampaign, true);
    scope().on(eventSys::NAME_STAGEDATA, [this](const Value&) { updateStageTile(); });
    celebrateLevels(*this);
}

qvButton* StageMapCtrl::addButton(const char* picture, Vec2 middle, std::function<void()> pressed) {
    return add<qvButton>(middle, ButtonOptions{.normalPath = picture, .clickCallback = std::move(pressed)});
}

void StageMapCtrl::show(const Campaign& campaign, bool entry) {
    if (shown_ == &campaign) return;
    if (shown_) leftAt(*shown_) = map_->place();
    shown_ = &campaign;
    TASKID = campaign.taskId;
    map_->showGround(campaign);
    map_->goTo(leftAt(campaign));
    loadChapters(
        *this, campaign,
        [this, &campaign, entry](const Value& data) {
            if (shown_ == &campaign) build(campaign, data["list"], entry);
        },
        [this, &campaign] {
            if (shown_ == &campaign) shown_ = nullptr;  // its tab asks again
        });
}

void StageMapCtrl::build(const Campaign& campaign, const Value& chapters, bool entry) {
    map_->showChapters(campaign, chapters);
    for (ChapterButton* chapter : map_->chapters())
        chapter->boxTapped = [this, id = chapter->id()] { requestAwardData(id); };
    updateStageTile();
    if (entry && !hasGoneOn()) scope().after(0.01, [this] { updateJump(); });

    const ChapterButton* newest = map_->newest();
    const bool first = !std::exchange(seen(campaign), true);
    if (first && newest && (!entry || defStageData_["enter_from"].is(1))) map_->centre(*newest);
    ask(serverApi::stage_index);
}

void StageMapCtrl::updateStageTile() {
    for (ChapterButton* chapter : map_->chapters()) chapter->update();
    if (shown_ != &kEliteCampaign || map_->chapters().empty() || !std::exchange(won_, false)) return;
    const ChapterButton* fought = map_->chapter(defStageData_["id"]);
    if (fought && fought->awardBox()) requestAwardData(fought->id());
}

void StageMapCtrl::updateJump() {
    const Value jump = defStageData_["jumpParm"];
    const Campaign* wanted = isElite(defStageData_["stage_type"]) ? &kEliteCampaign : &kNormalCampaign;
    ChapterButton* chapter = shown_ == wanted ? map_->chapter(jump["stage_id"]) : nullptr;
    if (!chapter) return;
    map_->centre(*chapter);
    clickStageButton(*chapter, jump);
}

void StageMapCtrl::back() {
    tables::openChapter({});
    gqvSceneManager().replaceSceneWithName("HomeScene");
}

void StageMapCtrl::clickStageButton(ChapterButton& chapter, const Value& jumpParm) {
    if (!chapter.getTouchEnabled()) return;
    const bool elite = &chapter.campaign() == &kEliteCampaign;
    if (!elite && chapter.lock() == ChapterLock::Far) return;
    if (!elite && chapter.lock() == ChapterLock::Next)
        return gqvAlertManager().createAlertView1(I18N("通关上一章节解锁"));
    const Value opened = chapter.getData().copy();
    tables::openChapter(opened);
    if (elite) {
        gqvLayerManager().push(std::make_unique<StageDetailCtrl>(opened, jumpParm));
        return;
    }
    closeSelf();
    gqvLayerManager().push(std::make_unique<StageListCtrl>(opened, jumpParm));
}

void StageMapCtrl::requestAwardData(const Value& chapter) {
    askToShow(
        *this, serverApi::award_copy_award_once_info, Value{{"id", chapter}}, [this, chapter](const Value& award) {
            pushPublicPop(
                {.type = "StageMapCtrl",
                 .data = award,
                 .id = chapter,
                 .claimed = scope().wrap([this](const Value& data) {
                     if (ChapterButton* opened = map_->chapter(data["id"])) opened->openBox(data["box_ico"]);
                 })});
        });
}

Node* StageMapCtrl::getTaskButton(int step, const Value& task) {
    if (step != taskSys::StageMapCtrl_StageListCtrl_ID && step != taskSys::StageMapCtrl_StageDetailCtrl_ID)
        return PageCtrl::getTaskButton(step, task);
    const bool elite = step == taskSys::StageMapCtrl_StageDetailCtrl_ID;
    ChapterButton* chapter = elite == (shown_ == &kEliteCampaign) ? map_->chapter(task["stage"]) : nullptr;
    return chapter ? &chapter->handle() : nullptr;
}

void StageMapCtrl::freeMemory() {
    if (shown_) leftAt(*shown_) = map_->place();
    for (const Campaign* campaign : {&kNormalCampaign, &kEliteCampaign})
        qvDataManager::saveIntegerData(campaign->placeKey, leftAt(*campaign));
    qvDataManager::flush();
    PageCtrl::freeMemory();
}

}  // namespace qv
