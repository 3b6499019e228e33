#include "app/controller/city/HomeQueueCtrl.h"

#include <algorithm>

#include "app/controller/city/CityState.h"
#include "app/controller/city/HomeQueueCell.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/SpeedUp.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "base/Entries.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/building.h"
#include "engine/Sprite.h"
#include "kit/qvButton.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr std::array kTypes = {
    kBUILD_QUEUE_TYPE1, kBUILD_QUEUE_TYPE2, kBUILD_QUEUE_TYPE3, kBUILD_QUEUE_TYPE4, kBUILD_QUEUE_TYPE7};
constexpr std::size_t kShownRows = 7;
constexpr float kTop = 128;  // of the first row, from the screen's upper edge

// Forging and healing show their places only once there is something to forge or heal.
bool showsIdlePlaces(std::string_view type) { return type != kBUILD_QUEUE_TYPE3 && type != kBUILD_QUEUE_TYPE7; }

bool listShown() { return CityState::get().queuesShown.value_or(false); }

}  // namespace

HomeQueueCtrl::HomeQueueCtrl() : BaseCtrl("HomeQueueCtrl") {
    button_ = add<qvButton>(
        Vec2{26, size().h - kTop + 6},
        ButtonOptions{.normalPath = "home/btn_zt_bq.png", .clickCallback = [this] { toggle(); }});
    const auto arrow = [this](bool left) {
        auto* sign = button_->add<Sprite>("home/arrow_1.png");
        sign->setFlip(left, false);
        sign->setScale(0.45f);
        sign->setPosition({button_->size().w + 4, button_->size().h / 2});
        return sign;
    };
    left_ = arrow(true);
    right_ = arrow(false);
    rows_ = add<Node>();
    rows_->setPosition({6, size().h - kTop - 22});

    const std::vector<Value> rows = updateData();
    const bool busy = std::any_of(rows.begin(), rows.end(), [](const Value& row) { return row["time"].present(); });
    if (!CityState::get().queuesShown) CityState::get().queuesShown = busy;
    button_->showRedDot(listShown() ? 0 : static_cast<int>(rows.size()), {.scale = 0.7f, .numvis = true});
    updateQueue();
    scope().on(eventSys::NAME_QUENEDATA, [this](const Value&) {
        if (USER_DATA["queue_show"].num() != 0) {
            CityState::get().queuesShown = true;
            button_->updateRedDot(0);
        }
        updateQueue();
    });
}

std::vector<Value> HomeQueueCtrl::updateData() const {
    std::vector<Value> rows;
    for (const std::string_view type : kTypes) {
        const std::vector<Value> stored = entriesOf(QUEUE_DATA[type]);
        for (Value record : stored) {
            if (!record["time"].present()) continue;
            record.set("type", std::string(type));
            rows.push_back(record);
        }
        constexpr double kMostPlaces = 99;  // more are neither shown nor counted
        const std::size_t places =
            static_cast<std::size_t>(std::clamp(USER_DATA["queue_num_" + std::string(type)].num(), 0.0, kMostPlaces));
        if (stored.empty() && !showsIdlePlaces(type)) continue;
        for (std::size_t i = stored.size(); i < places; ++i) rows.push_back(Value{{"type", std::string(type)}});
    }
    return rows;
}

void HomeQueueCtrl::updateQueue() {
    left_->setVisible(listShown());
    right_->setVisible(!listShown());
    rows_->removeChildren();
    if (!listShown()) return;
    const std::vector<Value> rows = updateData();
    for (std::size_t i = 0; i < std::min(rows.size(), kShownRows); ++i)
        rows_->add<HomeQueueCell>(*this, rows[i])
            ->setPosition({0, -HomeQueueCell::kSize.h * static_cast<float>(i + 1)});
}

void HomeQueueCtrl::toggle() {
    CityState::get().queuesShown = !listShown();
    if (!listShown()) tables::queuesSeen();
    button_->updateRedDot(listShown() ? 0 : static_cast<int>(updateData().size()));
    updateQueue();
}

void HomeQueueCtrl::speedUp(const Value& record, bool free) {
    const Value parm{{"queue_id", record["id"]}};
    const auto offered = [type = record["type"]](const Value& data) {
        if (data["build_data"].present()) openSpeedUp(data, type.text());
    };
    if (free)
        act(serverApi::building_do_use_free, parm, offered);
    else
        ask(serverApi::building_queue_upspeed_shop, parm, offered);
}

void HomeQueueCtrl::startQueue(const std::string& type) {
    if (type == kBUILD_QUEUE_TYPE1) pushScreen("BuidPopCtrl");
    if (type == kBUILD_QUEUE_TYPE2) gqvSceneManager().replaceSceneWithName("RecruitArmyScene");
    if (type == kBUILD_QUEUE_TYPE4) gqvSceneManager().replaceSceneWithName("ResearchScene");
}

}  // namespace qv
