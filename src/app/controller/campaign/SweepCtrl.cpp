#include "app/controller/campaign/SweepCtrl.h"

#include "app/controller/campaign/StageParts.h"
#include "app/message/award/LevelUpView.h"
#include "app/navigation/Screens.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/fight.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceStrip.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{450, 503}, kCell{425, 170}, kGoods{425, 140};
constexpr float kListHeight = 285;

// One battle comes as a list of goods, several as a list of such lists, which may be empty.
Value battlesOf(const Value& award) {
    if (award.size() == 0) return Value::list();
    return award.at(0).isList() ? award : Value::list({award});
}

}  // namespace

SweepCtrl::SweepCtrl(const Value& data, Value stage)
    : PopCtrl("SweepCtrl", {.size = kWindow}),
      stageData_(std::move(stage)),
      content_(setBackGroundType(2, {.title = I18N("扫荡")}).content) {
    isResult = true;
    createContentView(data);
    celebrateLevels(*this);
}

void SweepCtrl::createContentView(const Value& data) {
    content_->removeChildren();
    battles_ = battlesOf(data["award"]);
    constexpr float kMiddle = kWindow.w / 2;
    const auto line = [&](const std::string& text, float y, Colour colour) {
        return place(*content_, qvdisplay::newLabel2(text, fontSize20, colour), {kMiddle, y});
    };
    line(data["stage_name"].text(), kWindow.h - 25, yellowColor);
    line(I18N("扫荡关卡 ") + stageData_["name"].text(), kWindow.h - 55, whiteColor);
    list_ = place<List>(
        *content_, {kMiddle, kWindow.h - 75}, kByTop, Size{kCell.w, kListHeight},
        Rows{.height = kCell.h, .fill = [this](Node& cell, std::size_t row) { fill(cell, row); }});
    list_->show(battles_.size());
    line(I18N("扫荡完成"), 120, yellowColor);
    const Node* caption =
        place(*content_, qvdisplay::newLabel2(I18N("跳过卷轴"), fontSize18, darkColor), {kMiddle - 80, 88}, kByLeft);
    auto* scroll = place<Sprite>(*content_, {kMiddle - 72 + caption->size().w, 88}, kByLeft, "home/gh_hz.png");
    scroll->setScale(0.8f);
    auto left = qvdisplay::newLabel2("x" + data["skip_fight"].text("0"), fontSize18);
    followScrolls(
        *place(*content_, std::move(left), {kMiddle - 34 + caption->size().w, 88}, kByLeft), stageData_["id"]);
    const auto addWay = [&](float x, int diff, Look look, const std::string& text) {
        content_->add<qvButton>(
            Vec2{x, 40},
            ButtonOptions{.look = look, .text = text, .fontsize = fontSize20, .clickCallback = [this, diff] {
                              requestData(diff);
                          }});
    };
    addWay(kMiddle - 90, kOnce, Look::Main, I18N("扫荡"));
    addWay(kMiddle + 90, kTenTimes, Look::Go, I18N("扫荡x10"));
}

void SweepCtrl::fill(Node& cell, std::size_t battle) {
    const float middle = kCell.w / 2;
    place(cell, qvdisplay::createScale9Back2(kGoods), {middle, 0}, kByBottom);
    place(cell, qvdisplay::newLabel2(I18N("第%d战", battle + 1), fontSize18, darkColor), {middle, kCell.h - 14});
    place<FaceStrip>(
        cell, {middle, 0}, kByBottom, kGoods, battles_.at(battle),
        FaceStripOptions{.width = 110, .face = {.boxNode = list_}, .middle = false});
}

void SweepCtrl::requestData(int diff) {
    const auto swept = [page = Weak(this), stage = stageData_](const Value& data) {
        if (!data["award"].present() && !data["skip_fight"].present()) return;  // he was led to what he lacks
        if (page)
            page.get()->createContentView(data);
        else
            pushScreen("SweepCtrl", Value{{"data", data}, {"stage", stage}});
        Loop::get().events.dispatch(eventSys::STAGE_DETAIL_DATA, Value{{"s", data["skip_fight"]}});
    };
    sweepStage(serverApi::fight_sweep_normal, Value{{"diff", diff}, {"id", stageData_["id"]}}, swept);
}

}  // namespace qv
