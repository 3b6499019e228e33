#include "app/controller/campaign/StageListCtrl.h"

#include <algorithm>
#include <utility>

#include "app/controller/campaign/Chapters.h"
#include "app/controller/campaign/MagicBook.h"
#include "app/controller/campaign/StageDetailCtrl.h"
#include "app/controller/campaign/StageFigure.h"
#include "app/controller/campaign/StageMapCtrl.h"
#include "app/controller/campaign/StarAwardCtrl.h"
#include "app/guide/qvGuideManager.h"
#include "app/message/award/LevelUpView.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "app/player/qvDataManager.h"
#include "app/sound/qvSoundManager.h"
#include "constant/eventSys.h"
#include "constant/serverApi/game.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/list/MapScroll.h"
#include "kit/text/QVRichText.h"

namespace qv {

namespace {

constexpr Size kPainting{1136, 640};
constexpr std::string_view kPlaceKey = "kscroll_innpointx_stagelist";  // the same for all chapters

}  // namespace

StageListCtrl::StageListCtrl(Value selStageData, Value parmData)
    : PageCtrl("StageListCtrl"),
      selStageData_(std::move(selStageData)),
      parmData_(std::move(parmData)),
      won_(tables::takePrize()) {
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_Guanka);
    addPainting();
    addHeader();
    celebrateLevels(*this);
    requestData();
}

void StageListCtrl::addHeader() {
    const Size view = Stage::get().view();
    guildbackBtn = add<qvButton>(
        Vec2{view.w - 45, view.h - 45},
        ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = [this] {
                          closeSelf();
                          gqvLayerManager().push(std::make_unique<StageMapCtrl>(selStageData_));
                      }});
    const Rect title = addPageTitle(*this, selStageData_["name"].text())->parent()->box();
    stamina_ = place<TitleAtt>(*this, {25, view.h - 30}, kByLeft, "home/ico_ap.png", 0);
    const auto showStamina = [this](const Value&) { stamina_->setTitleNumberValue(USER_DATA["ap1"]["value"].num()); };
    scope().on(eventSys::NAME_USERDATA, showStamina);
    scope().on(eventSys::NAME_USERAP1, showStamina);
    showStamina({});

    const Value progress = chapterProgress(kNormalCampaign, selStageData_["id"]);
    if (progress["pass"].present())
        place<Sprite>(*this, {title.x + title.w + 10, title.middle().y}, kByLeft, "fight/ico_ytg.png");
    if (progress["next"].present()) addNextChapter(progress["next"]);
}

void StageListCtrl::addNextChapter(const Value& id) {
    const Size view = Stage::get().view();
    const auto open = [this, id] {
        const Value chapters = keptChapters(kNormalCampaign)["list"];
        for (const Value& chapter : chapters.rows()) {
            if (!chapter["id"].sameText(id)) continue;
            Value next = chapter.copy();
            next.set("stage_type", gameSys::STAGE_TYPE_NORMAL);
            tables::openChapter(next);
            closeSelf();
            gqvLayerManager().push(std::make_unique<StageListCtrl>(next));
            return;
        }
    };
    add<qvButton>(
        Vec2{view.w - 135, view.h - 45}, ButtonOptions{.normalPath = "fight/btn_next.png", .clickCallback = open});
}

void StageListCtrl::addPainting() {
    const Size view = Stage::get().view();
    const float scale = std::max(view.h / kPainting.h, view.w / kPainting.w);
    const Size contents{kPainting.w * scale, kPainting.h * scale};
    map_ = add<MapScroll>(view, MapScrollOptions{.contents = contents});
    map_->setOffset(
        {parmData_["fromFightOver"].is(1) ? static_cast<float>(qvDataManager::readIntegerData(kPlaceKey)) : 0, 0});
    painting_ = place<Node>(map_->inner(), {contents.w / 2, contents.h / 2}, kByMiddle);
    painting_->setSize(kPainting);
    painting_->setScale(scale);
    const std::string picture = "stage/background/gk_bg_" + selStageData_["map"].text("1") + "_";
    place<Sprite>(*painting_, {0, 0}, kByBottomLeft, picture + "0.png")->setZ(-1);
    place<Sprite>(*painting_, {kPainting.w, 0}, kByBottomRight, picture + "1.png")->setZ(-1);
}

void StageListCtrl::requestData() {
    const Value type = selStageData_["stage_type"];
    const bool normal = type.num() == gameSys::STAGE_TYPE_DEFAULT || type.is(gameSys::STAGE_TYPE_NORMAL) ||
                        type.is(gameSys::STAGE_NORMAL_LIST);
    if (!normal && !isElite(type)) return;
    ask(normal ? serverApi::stage_normal_sub_list : serverApi::stage_copy_sub_list, Value{{"id", selStageData_["id"]}},
        [this](const Value& data) { createMapView(data); });
}

void StageListCtrl::createMapView(const Value& data) {
    for (StageFigure* old : std::exchange(stages_, {})) old->remove();
    if (chests_) chests_->remove();
    if (Node* old = std::exchange(book_, nullptr)) old->remove();
    addStages(data["list"]);
    chests_ = place<StarAwardCtrl>(*this, {Stage::get().view().w / 2, 0}, kByBottom, data);
    chests_->setZ(10);
    const Value book = data["magic"];
    if (book.present()) addBook(book);
    const bool won = std::exchange(won_, false);
    if (won || !gqvGuideManager().getContentLayer()) lightNextStage();  // else a hand points
    if (won && book.present()) showChapterCleared(*this, book);
    if (StageFigure* wanted = figure(std::exchange(parmData_, {})["sub_stage_id"])) {
        centre(*wanted);
        wanted->open();
    }
}

// What lies lower on the painting is nearer. The first stage that is still hidden ends the way.
void StageListCtrl::addStages(const Value& stages) {
    const Value places = qvDataManager::readJsonFromFile("config/stageList.json")[selStageData_["map"].text()];
    const auto at = [&](std::size_t i) {
        return Vec2{
            static_cast<float>(places.at(i)["stage_x"].num()), static_cast<float>(places.at(i)["stage_y"].num())};
    };
    for (std::size_t i = 0; i < stages.size() && stages.at(i)["show"].is(1); ++i) {
        Value stage = stages.at(i);
        stage.set("stage_type", selStageData_["stage_type"]);
        auto* figure = place<StageFigure>(*painting_, at(i), kByBottom, stage, [](const Value& chosen) {
            gqvLayerManager().push(std::make_unique<StageDetailCtrl>(chosen));
        });
        figure->setZ(kPainting.h - at(i).y);
        stages_.push_back(figure);
    }
}

void StageListCtrl::addBook(const Value& book) {
    book_ = place<FaceButton>(
        *this, {Stage::get().view().w - 20, 20}, kByBottomRight, book,
        FaceOptions{.callback = [this, book] { showMagicBook(*this, book); }, .noTips = true});
}

void StageListCtrl::lightNextStage() {
    const auto next = std::find_if(
        stages_.rbegin(), stages_.rend(), [](const StageFigure* figure) { return figure->stage()["light"].is(1); });
    if (next != stages_.rend()) (*next)->highlight();
}

StageFigure* StageListCtrl::figure(const Value& stage) const {
    const auto found =
        std::ranges::find_if(stages_, [&](const StageFigure* figure) { return figure->stage()["id"].sameText(stage); });
    return stage.present() && found != stages_.end() ? *found : nullptr;
}

void StageListCtrl::centre(const StageFigure& figure) {
    map_->centreOn(map_->inner().fromScreen(figure.screenBox().middle()));
}

Node* StageListCtrl::getTaskButton(int step, const Value& task) {
    if (step != taskSys::StageListCtrl_StageDetailCtrl_ID) return PageCtrl::getTaskButton(step, task);
    StageFigure* wanted = figure(task["sub_stage"]);
    if (!wanted && !stages_.empty()) wanted = stages_.back();
    return wanted ? &wanted->button() : nullptr;
}

void StageListCtrl::freeMemory() {
    qvDataManager::saveIntegerData(kPlaceKey, static_cast<int>(map_->offset().x));
    qvDataManager::flush();
    PageCtrl::freeMemory();
}

}  // namespace qv
