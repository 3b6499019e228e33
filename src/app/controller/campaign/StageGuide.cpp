#include "app/controller/campaign/StageGuide.h"

#include "app/constant/gameSys.h"

namespace qv {

namespace {

class AtEnd : public Node {
public:
    explicit AtEnd(std::function<void()> call) : call_(std::move(call)) {}
    void onRemoved() override { call_(); }

private:
    std::function<void()> call_;
};

}  // namespace

bool isOn(StageGuide guide) {
    if (guide == StageGuide::Elite) return qvGuideManager::checkGuide(kGUIDE_ID_STAGE_COPY);
    return guide != StageGuide::None &&
           qvGuideManager::checkGuide(kGUIDE_ID_NEWBIE, guide == StageGuide::Chapter ? 1 : 2);
}

// The server counts its kinds of steps from 0; the record itself is put right, for all who read it later.
Value guideStep(StageGuide guide) {
    if (guide != StageGuide::Elite) return qvGuideManager::getGuide(kGUIDE_ID_NEWBIE)["parm"];
    Value step = qvGuideManager::getGuide(kGUIDE_ID_STAGE_COPY)["parm"];
    if (step["stage_type"].is(0)) step.set("stage_type", gameSys::STAGE_TYPE_GUIDE_NORMAL);
    if (step["stage_type"].is(1)) step.set("stage_type", gameSys::STAGE_TYPE_GUIDE_COPY);
    return step;
}

Lead leadOf(const Value& step, bool further) {
    if (step["once"].is(1)) return further ? Lead::Go : Lead::Point;
    return step["once"].is(0) ? Lead::Point : Lead::Nowhere;
}

void pointAt(Rect rect, bool force, std::function<void()> gone) {
    Node* cover = gqvGuideManager().createCoverByRect({.rect = rect, .force = force});
    if (cover && gone) cover->add<AtEnd>(std::move(gone));
}

}  // namespace qv
