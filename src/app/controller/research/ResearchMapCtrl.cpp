#include "app/controller/research/ResearchMapCtrl.h"

#include <algorithm>

#include "app/controller/research/ResearchFrame.h"
#include "app/controller/research/ResearchNode.h"
#include "app/message/award/LevelUpView.h"
#include "app/navigation/Screens.h"
#include "app/parts/QueueButton.h"
#include "app/parts/WayHome.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/build.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/PlaneGeometry.h"
#include "kit/list/MapScroll.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kColumn = 260, kHeight = 520;

// From the middle line; the first of three stands on it.
std::vector<float> rowsOf(std::size_t count) {
    if (count == 1) return {0};
    if (count == 2) return {-130, 130};
    if (count == 3) return {0, -180, 180};
    std::vector<float> rows;
    for (std::size_t i = 0; i < count; ++i)
        rows.push_back(180 - 360 * static_cast<float>(i) / static_cast<float>(count - 1));
    return rows;
}

}  // namespace

ResearchMapCtrl::ResearchMapCtrl(const Value& type, std::function<void()> back)
    : PageCtrl("ResearchMapCtrl"), mapType_(type) {
    addResearchFrame(*this, "home/bz_kj2.png", I18N("研 究"));
    addWayBack(*this, [this, back = std::move(back)] {
        if (back) back();
        closeSelf();
    });
    fileTaskButton(taskSys::ResearchMapCtrl_QueuePopCtrl_ID, addResearchQueue(*this));
    celebrateLevels(*this);
    refreshAll();
    scope().on(eventSys::KEY_BUILDING_UPDATE, [this](const Value& data) {
        const auto node = nodes_.find(data["curr"]["tree_id"].text());
        if (node != nodes_.end()) node->second->show(data["curr"]);
    });
    scope().on(eventSys::NAME_QUENEUPDATA, [this](const Value& begun) { refresh(begun[kBUILD_QUEUE_TYPE4], false); });
    scope().on(kTablesCameAnew, [this](const Value&) { refreshAll(); });
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& ended) {
        refresh(ended[kBUILD_QUEUE_TYPE4], true);
        if (ended[kBUILD_QUEUE_TYPE1].present()) refreshAll();  // the tower may have risen
    });
}

void ResearchMapCtrl::createView(const Value& columns) {
    const Size view = Stage::get().view();
    const Vec2 seen = map_ ? map_->offset() : Vec2{};
    if (map_) map_->remove();
    nodes_.clear();
    const float width = std::max(view.w, kColumn * static_cast<float>(columns.size()));
    map_ = place<MapScroll>(
        *this, {view.w / 2, view.h / 2 - 30}, kByMiddle, Size{view.w, kHeight},
        MapScrollOptions{.contents = {width, kHeight}, .way = Way::Horizontal});
    map_->setBounces(true);
    map_->setOffset(seen);
    for (std::size_t column = 0; column < columns.size(); ++column) {
        const Value researches = columns[std::to_string(column + 1)];
        const std::vector<float> rows = rowsOf(researches.size());
        for (std::size_t i = 0; i < researches.size(); ++i) {
            const Value record = researches.at(i), id = record["tree_id"];
            const Vec2 middle{kColumn * (static_cast<float>(column) + 0.5f), kHeight / 2 + rows[i]};
            nodes_[id.text()] = place<ResearchNode>(
                map_->inner(), middle, kByMiddle, record, map_, [this, id] { showResearchPop(id); });
        }
    }
    addLines(map_->inner());
    showWanted();
}

void ResearchMapCtrl::addLines(Node& ground) {
    constexpr Size kLine{320, 10};
    for (const auto& [id, from] : nodes_) {
        for (const Value& next : from->record()["line"].rows()) {
            const auto to = nodes_.find(next.text());
            if (to == nodes_.end()) continue;
            const Vec2 start = from->position(), end = to->second->position();
            auto* line =
                place<Scale9>(ground, start, kByLeft, "home/tec_line.png", Rect{0, 0, 8, 10}, Rect{2, 2, 4, 6}, kLine);
            line->setRotation(-qvdisplay::calculateAngle(start, end));
            line->setZ(-1);
        }
    }
}

void ResearchMapCtrl::refresh(const Value& works, bool finished) {
    for (const std::string& id : works.keys()) {
        const auto found = nodes_.find(id);
        if (found == nodes_.end()) continue;
        const double before = found->second->record()["level"].num();
        const auto use = [this, node = Weak(found->second), finished, before](const Value& data) {
            show(data);
            if (finished && node && node.get()->record()["level"].num() > before) node.get()->celebrate();
        };
        ask(serverApi::build_science_tree_panel, {{"type", mapType_}, {"tree_id", id}}, use);
    }
}

void ResearchMapCtrl::refreshAll() {
    ask(serverApi::build_science_tree_panel, {{"type", mapType_}}, [this](const Value& data) {
        const Value columns = data["tree_data"];
        if (!map_ || hasMore(columns)) return createView(columns);
        for (const std::string& column : columns.keys()) show(columns[column]);
    });
}

bool ResearchMapCtrl::hasMore(const Value& columns) const {
    for (const std::string& column : columns.keys())
        for (const Value& record : columns[column].rows()) {
            const auto node = nodes_.find(record["tree_id"].text());
            if (node == nodes_.end() || node->second->record()["line"].size() < record["line"].size()) return true;
        }
    return false;
}

void ResearchMapCtrl::show(const Value& researches) {
    for (const Value& record : researches.rows()) {
        const auto node = nodes_.find(record["tree_id"].text());
        if (node != nodes_.end()) node->second->show(record);
    }
}

void ResearchMapCtrl::showResearchPop(const Value& treeId) {
    pushScreen("BuidingUpgradeCtrl", Value{{"queueType", std::string(kBUILD_QUEUE_TYPE4)}, {"treeId", treeId}});
}

void ResearchMapCtrl::showWanted() {
    const auto node = nodes_.find(wanted_.text());
    if (node == nodes_.end()) return;
    map_->centreOn(node->second->position());
    wanted_ = {};
}

void ResearchMapCtrl::showJumpPage(int mode, const Value& options) {
    wanted_ = options["tree_id"];
    showWanted();
    if (mode == 1) showResearchPop(options["tree_id"]);
    if (mode == 2) pushScreen("QueuePopCtrl", kBUILD_QUEUE_TYPE4);
}

Node* ResearchMapCtrl::getTaskButton(int step, const Value& task) {
    if (step != taskSys::ResearchMapCtrl_SELECTITEM_ID) return PageCtrl::getTaskButton(step, task);
    for (const auto& [id, node] : nodes_)
        if (node->record()["sid"].sameText(task["sid"])) return node->button();
    return nullptr;
}

}  // namespace qv
