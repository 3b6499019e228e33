#include "app/controller/world/march/MarchLayer.h"

#include <ranges>
#include <vector>

#include "app/controller/world/WorldMap.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "engine/Stage.h"

namespace qv {

namespace {

constexpr double kNewLine = 2;  // seconds that a march still takes to get a track

std::string nameOf(const Value& march) { return march["key"].text(march["id"].text()); }

Value marchOf(const Value& entry) {
    Value march = dataQToQueue(entry["q"]);
    if (const Value own = worldSys::get().findMarch(march["id"]); own.present()) return own;
    if (march.present() && entry["uid"].present()) march.set("uid", entry["uid"]);
    return march;
}

bool isOwn(const Value& march) { return getRel(march) == Relation::Own; }

}  // namespace

MarchLayer::MarchLayer(const WorldMap& map) : map_(map), lines_(add<Node>()), armies_(add<Node>()) {}

WorldBing* MarchLayer::find(const Value& march) const { return static_cast<WorldBing*>(armies_->child(nameOf(march))); }

WorldBing* MarchLayer::at(Vec2 onMap) const {
    for (const auto& army : std::views::reverse(armies_->children()))  // the last one lies over the others
        if (auto* bing = static_cast<WorldBing*>(army.get()); bing->covers(onMap)) return bing;
    return nullptr;
}

void MarchLayer::otherPersonMoveStart(const Value& entry) {
    const Value march = marchOf(entry);
    if (!march.present()) return;
    std::erase_if(waiting_, [&](const Value& other) { return other["q"].at(0).sameText(march["id"]); });
    waiting_.push_back(entry);
    addLine(march);
}

void MarchLayer::personMoveUpdate(const Value& march) { update(march, {}); }

void MarchLayer::update(const Value& march, const Value& entry) {
    const int status = march["status"].integer();
    const bool stays = status == QUEUE_STATUS_EXE_TASK && !queueNeedATK(march);
    if (stays || status == QUEUE_STATUS_FINISH || status == QUEUE_STATUS_WAIT) return removeBingNode(march);
    addLine(march);
    WorldBing* army = find(march);
    const double left = getQueueDownTime(march);
    if (!army && entry.present() && isMoving(status) && left > 0) {
        army = armies_->add<WorldBing>(march, entry["t"], map_.geometry());
        army->setName(nameOf(march));
    } else if (army) {
        if (status != QUEUE_STATUS_EXE_TASK) leaveInPeace(*army);
        army->udpateQueue(march);
    }
}

// Whom it has fought.
void MarchLayer::leaveInPeace(const WorldBing& army) {
    const Value march = army.march();
    if (!march["status"].is(QUEUE_STATUS_EXE_TASK)) return;
    if (TiledBase* target = map_.tiles().getTiled({march["to"].integer()})) target->runDefaultAction();
}

void MarchLayer::remove(WorldBing& army) {
    leaveInPeace(army);
    army.remove();
}

void MarchLayer::fight(WorldBing& army) {
    Value march = army.march().copy();
    march.merge({{"status", QUEUE_STATUS_EXE_TASK}, {"is_fight", 1}});
    update(march, {});
}

void MarchLayer::addLine(const Value& march) {
    const std::string name = nameOf(march);
    auto* line = static_cast<QueueLine*>(lines_->child(name));
    if (!isMoving(march["status"].integer())) {
        if (line) line->remove();
    } else if (line) {
        line->setQueue(march);
    } else if (getQueueDownTime(march) >= kNewLine) {
        lines_->add<QueueLine>(march, map_.geometry())->setName(name);
    }
}

void MarchLayer::updateLine() {
    const Value all = worldSys::get().world_queue();
    for (const std::string& id : all.keys())
        if (!all[id]["status"].is(QUEUE_STATUS_MASS_ATK)) addLine(all[id]);
}

void MarchLayer::removeBingNode(const Value& march) {
    if (WorldBing* army = find(march)) remove(*army);
    if (Node* line = lines_->child(nameOf(march))) line->remove();
}

void MarchLayer::removeLost() {
    std::vector<Value> lost;
    const auto look = [&lost](const Value& march) {
        if (isOwn(march) && !worldSys::get().findMarch(march["id"]).present()) lost.push_back(march);
    };
    for (const auto& army : armies_->children()) look(static_cast<WorldBing*>(army.get())->march());
    for (const auto& line : lines_->children()) look(static_cast<QueueLine*>(line.get())->march());
    for (const Value& march : lost) removeBingNode(march);
}

void MarchLayer::frameUpdate() {
    if (!waiting_.empty()) {
        const Value entry = waiting_.front();
        waiting_.pop_front();
        update(marchOf(entry), entry);
    }
    const Size view = Stage::get().view();
    constexpr float kRoom = 200;  // of an army
    const Rect seen{-kRoom, -kRoom, view.w + 2 * kRoom, view.h + 2 * kRoom};
    for (std::size_t i = armies_->children().size(); i-- > 0;) {
        auto* army = static_cast<WorldBing*>(armies_->children()[i].get());
        army->setVisible(seen.contains(toScreen(army->position())));
        army->frameUpdate();
        if (army->over()) remove(*army);
    }
    for (std::size_t i = lines_->children().size(); i-- > 0;)
        if (auto* line = static_cast<QueueLine*>(lines_->children()[i].get()); line->over()) line->remove();
}

}  // namespace qv
