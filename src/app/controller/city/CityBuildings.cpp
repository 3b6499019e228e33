#include "app/controller/city/CityBuildings.h"

#include "app/controller/city/BuildingPlate.h"
#include "app/controller/city/CityLife.h"
#include "app/controller/city/CityMap.h"
#include "app/economy/qvGlobalManager.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "app/player/qvDataManager.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

enum ElementType { kBuilding = 1, kFromTop = 88, kDecoration = 99 };

// Where a building can be touched besides its picture. Some are so airy that their clear parts count too.
struct TouchArea {
    std::optional<Size> size{};
    std::optional<Rect> also{};
    bool clearParts = false;
};

TouchArea touchArea(int race, int id) {
    const bool human = race != gameSys::kRACE_NODIE;
    if (id == gameSys::kBUILD_ID_JITAN)
        return human ? TouchArea{.size = Size{180, 150}, .clearParts = true}
                     : TouchArea{.also = Rect{0, -20, 289, 185}, .clearParts = true};
    if (!human && id == gameSys::kBUILD_ID_CHENGBAO) return {.also = Rect{150, 0, 320, 425}};
    if (!human && id == gameSys::kBUILD_ID_CANGKU) return {.clearParts = true};
    return {};
}

bool waits(std::string_view reminder) { return remindCount(reminder) > 0; }

}  // namespace

CityBuildings::CityBuildings(CityMap& map, std::function<void(int)> tapped)
    : map_(map), tapped_(std::move(tapped)), life_(readCityLife()) {
    addLife(map_, life_);
    for (int layer = 2; layer <= CityMap::kLayers; ++layer) createInsideElement(layer);
}

void CityBuildings::createInsideElement(int index) {
    const std::string number = std::to_string(index), folder = "home/background/" + number + "/";
    const Value elements = qvDataManager::readJsonFromFile("config/home/map" + number + ".json")["list"];
    for (const Value& element : elements.rows()) {
        const int type = element["type"].integer(), id = element["id"].integer();
        const std::string picture = folder + std::to_string(type) + "_" + std::to_string(id) + ".png";
        // In the human city the number alone names it, also where it is no building.
        const bool isPlain = type == kBuilding || gqvGlobalManager().getRace() != gameSys::kRACE_NODIE;
        const std::string name = number + (isPlain ? "_" : "_99_") + std::to_string(id);
        if (type == kBuilding) {
            addBuilding(element, index, picture);
            addLife(*buildings_[id].button, life_, name);
        }
        if (type == kFromTop || type == kDecoration) {
            auto* sprite = map_.layer(index).add<Sprite>(picture);
            const float lift = type == kFromTop ? map_.uncovered() : 0;
            sprite->setPosition(
                {static_cast<float>(element["x"].num()), static_cast<float>(element["y"].num()) + lift});
            sprite->setZ(static_cast<float>(element["z"].num()));
            addLife(*sprite, life_, name);
        }
    }
}

void CityBuildings::addBuilding(const Value& element, int layer, const std::string& picture) {
    const int id = element["id"].integer();
    const TouchArea area = touchArea(gqvGlobalManager().getRace(), id);
    auto* button = map_.layer(layer).add<qvButton>(
        Vec2{static_cast<float>(element["x"].num()), static_cast<float>(element["y"].num())},
        ButtonOptions{
            .size = area.size,
            .normalPath = picture,
            .swallowTouches = false,
            .forceTouchRect = area.also,
            .isScale = false,
            .isLight = true,
            .touchBeginCallback = [this, id] { touched(id); },
            .touchEndCallback = [this, id] { released(id); },
            .clickCallback = [this, id] { clicked(id); }});
    button->setIgnoreOpacityEnable(!area.clearParts);
    button->setZ(static_cast<float>(element["z"].num()));
    buildings_[id] = {
        .button = button,
        .layer = layer,
        .namePoint = {static_cast<float>(element["nx"].num()), static_cast<float>(element["ny"].num())}};
}

Building* CityBuildings::find(const Value& id) {
    const auto building = buildings_.find(id.integer());
    return building == buildings_.end() ? nullptr : &building->second;
}

void CityBuildings::touched(int id) {
    if (map_.checkMapHandle()) return;
    Building& building = buildings_[id];
    building.valid = false;
    if (firstTouched_ == 0) {
        firstTouched_ = id;
    } else {
        building.button->setButtonSound(false);
        building.button->setLightEnable(false);
    }
}

void CityBuildings::released(int id) {
    Building& building = buildings_[id];
    building.button->setButtonSound(true);
    building.valid = id == std::exchange(firstTouched_, 0) && !map_.checkMapHandle();
}

void CityBuildings::clicked(int id) {
    if (map_.checkMapHandle()) return;
    if (std::exchange(buildings_[id].valid, false)) tapped_(id);
}

void CityBuildings::createBuidingTimeNode() {
    for (auto& [id, building] : buildings_) {
        if (building.plate) building.plate->remove();
        building.plate = nullptr;
        const Value record = HOMEMAP_DATA[std::to_string(id)];
        if (!record["build_id"].present()) continue;
        constexpr float kAboveBuildings = 1000;
        building.plate = map_.layer(building.layer).add<BuildingPlate>(record);
        building.plate->setPosition(
            {building.button->box().x + building.namePoint.x, building.button->box().y + building.namePoint.y});
        building.plate->setScale(1 / map_.mapScale());
        building.plate->setZ(kAboveBuildings);
    }
    updateBuidingQueueTimeNode();
    showRedDot();
}

void CityBuildings::updateBuidingQueueTimeNode() {
    const Value work = QUEUE_DATA[gameSys::kBUILD_QUEUE_TYPE1];
    for (auto& [id, building] : buildings_)
        if (building.plate) building.plate->showWork(work[std::to_string(id) + "_0"]);
}

void CityBuildings::updateWallDefence(double value, double max) {
    if (Building* wall = find(gameSys::kBUILD_ID_CHENGQIANG); wall && wall->plate)
        wall->plate->updateVisibleMethod2(value < max);
}

void CityBuildings::showRedDot() {
    const auto show = [this](int id, BuildingPlate::Signs signs) {
        if (Building* building = find(id); building && building->plate) building->plate->updateVisibleMethod(signs);
    };
    show(
        gameSys::kBUILD_ID_CHENGQIANG, {.broken = !gqvGlobalManager().isWallDefenceFull(),
                                        .red = waits(gameSys::kREDDOT_WALL_HERO),
                                        .green = waits(gameSys::kREDDOT_WALL_HELP)});
    show(gameSys::kBUILD_ID_JITAN, {.red = waits(gameSys::kREDDOT_RECRUIT_HERO)});
    show(gameSys::kBUILD_ID_NEIZHENGTING, {.red = waits(gameSys::kREDDOT_PARLIAMENT)});
    show(gameSys::kBUILD_ID_YILIAOSUO, {.red = waits(gameSys::kREDDOT_HOSPITAL)});
    show(gameSys::kBUILD_ID_HEISHI, {.red = waits(gameSys::kREDDOT_BLACK_MARKET)});
}

}  // namespace qv
