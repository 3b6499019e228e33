#include "app/controller/city/BuildingTip.h"

#include "app/constant/I18N.h"
#include "app/manager/qvGlobalManager.h"
#include "app/mitlib/Formats.h"
#include "app/view/FaceButton.h"
#include "app/view/tips/TipParts.h"
#include "engine/Sprite.h"

namespace qv {

using namespace tips;
using gameSys::greenColor, gameSys::redColor, gameSys::yellowColor;

namespace {

constexpr float kWidth = 450, kLeft = 20, kGain = 30, kNeed = 45;
constexpr float kName = 65, kCost = 185, kOwn = 300;  // columns of the conditions

void addHead(Node& box, const Value& building) {
    const Label* name =
        placeFromTop(box, text(building["name"].text() + " Lv " + building["level"].text(), yellowColor), kLeft, 20);
    const double seconds = building["build_time"].num();
    if (seconds <= 0) return;
    const float clock = kLeft + name->size().w + 20;
    placeFromTop(box, std::make_unique<Sprite>("home/icon_time.png"), clock, 18);
    placeFromTop(box, text(qvdisplay::formatTime(seconds)), clock + 30, 20);
}

void addCondition(Node& box, const Value& condition, float below) {
    auto face = std::make_unique<FaceButton>(condition, FaceOptions{.noLevel = true});
    face->setNumVisibleMethod(false);
    face->setScale(0.4f);
    placeFromTop(box, std::move(face), kLeft, below);
    placeFromTop(box, text(condition["name"]), kName, below + 8);
    const bool resource = condition["type"].is(99);
    placeFromTop(box, text(resource ? Value(qvdisplay::formatNumber(condition["cost_num"])) : condition["cost"]), kCost,
                 below + 8);
    const Value own = condition["own"];
    placeFromTop(box,
                 text(resource && !own.present()
                          ? Value(qvdisplay::formatNumber(gqvGlobalManager().getResValueByCid(condition["cid"])))
                          : own),
                 kOwn + 30, below + 8);
    if (!condition["reach"].present()) return;
    auto mark = std::make_unique<Sprite>(condition["reach"].is(0) ? "home/failed.png" : "home/checked.png");
    mark->setScale(0.5f);
    placeFromTop(box, std::move(mark), kOwn, below + 6);
}

}  // namespace

std::unique_ptr<Node> createNextLevelContent(const Value& row) {
    const Value gains = row["next"]["desc"], conditions = row["next"]["condition"], message = conditions["msg"];
    const float needs = message.present() ? 0 : static_cast<float>(conditions.size());
    const float gained = kGain * static_cast<float>(gains.size());
    auto box = block({kWidth, 60 + gained + 40 + 45 + kNeed * needs});
    addFrame(*box);
    addHead(*box, row["build_data"]);

    float below = 58;
    for (std::size_t i = 0; i < gains.size(); ++i, below += kGain) {
        placeFromTop(*box, text(gains.at(i).at(0)), kLeft, below);
        const Label* now = placeFromTop(*box, text(gains.at(i).at(1)), kLeft + 280, below);
        placeFromTop(*box, text(gains.at(i).at(2), greenColor), kLeft + 285 + now->size().w, below);
    }
    placeFromTop(*box, line(kWidth), 0, below + 5);
    below += 18;
    if (message.present()) {
        placeFromTop(*box, text(message, redColor), kLeft, below + 10);
        return box;
    }
    placeFromTop(*box, text(I18N("类别")), kName, below);
    placeFromTop(*box, text(I18N("需求")), kCost, below);
    placeFromTop(*box, text(I18N("当前拥有")), kOwn, below);
    for (std::size_t i = 0; i < conditions.size(); ++i)
        addCondition(*box, conditions.at(i), below + 30 + kNeed * static_cast<float>(i));
    return box;
}

}  // namespace qv
