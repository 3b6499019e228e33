#include "app/controller/battle/FightOverCtrl.h"

#include "app/controller/battle/FightCtrl.h"
#include "app/controller/battle/FightResultView.h"
#include "app/message/award/LevelUpView.h"
#include "app/message/award/StoryView.h"
#include "app/navigation/qvResourceManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/serverApi/fight.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

FightOverCtrl::FightOverCtrl(FightReport report) : PopCtrl("FightOverCtrl"), report_(std::move(report)) {
    setSize(Stage::get().view());
    gqvResourceManager().releaseFightRes();
}

FightOverCtrl::FightOverCtrl(const Value& spoils) : PopCtrl("FightOverCtrl"), data_(spoils) {
    isResult = true;
    setSize(Stage::get().view());
}

void FightOverCtrl::onQVEnter() {
    Loop::get().events.dispatch(eventSys::CLOSE_CHAT_PAGE);  // it would show through
    backImg_ = add<ColourBox>(Colour{6, 9, 14, 100}, size());
    if (!report_) return showResult();
    act(
        serverApi::fight_result, {{"sdata", enciphered(*report_)}}, [this](const Value& data) { answered(data); },
        [this] { closeSelf(); });
}

void FightOverCtrl::answered(const Value& data) {
    data_ = data;
    tables::keepPrize(data);
    if (!data["result"]["win"].is(1)) return showResult();

    const Value story = SCRIPT_DATA["script2"];
    tables::storyTold();
    if (!story.present()) return showResult();
    constexpr const char* kStory = "story";
    backImg_->setVisible(false);
    auto* told = add<StoryView>(story, [this] {
        if (Node* view = child(kStory)) view->remove();
        backImg_->setVisible(true);
        showResult();
    });
    told->setName(kStory);
    told->setZ(999);
}

void FightOverCtrl::showResult() {
    const bool swept = !report_;
    rises_ = LEVEL_UP["data"].present();
    if (swept) addWayOn();
    auto* view = place<FightResultView>(*this, {size().w / 2, size().h / 2}, kByMiddle, data_, swept, [this] {
        rises_ = false;
        showLevelUp(*this);
    });
    if (!swept)
        guildbackBtn = view->add<qvButton>(
            Vec2{view->size().w - 70, view->size().h - 40},
            ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = [this] { leave(); }});
}

// The spoils of a sweep close wherever they are touched, but not before a new level has been celebrated.
void FightOverCtrl::addWayOn() {
    const auto close = [this] {
        if (rises_) return;
        LEVEL_UP["data"].present() ? showLevelUp(*this) : closeSelf();
    };
    add<qvButton>(
        Vec2{size().w / 2, size().h / 2}, ButtonOptions{.size = size(), .isScale = false, .clickCallback = close});
    auto* goOn = place<Sprite>(*this, {size().w / 2, 50}, kByMiddle, "fight/goontext.png");
    goOn->run(forever(seq(fadeOut(1.5), wait(0.2), fadeIn(1.5))));
}

void FightOverCtrl::leave() {
    if (data_["result"]["win"].is(1) && LEVEL_UP["data"].present()) return showLevelUp(*this);  // not unseen
    leaveBattle(data_["stage_type"].integer(report_->stageType));
}

void FightOverCtrl::freeMemory() {
    PopCtrl::freeMemory();
    tables::levelUpSeen();
}

}  // namespace qv
