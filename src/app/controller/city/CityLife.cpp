#include "app/controller/city/CityLife.h"

#include "app/controller/city/CityMap.h"
#include "app/economy/qvGlobalManager.h"
#include "app/player/qvDataManager.h"
#include "kit/AniSprite.h"
#include "kit/Countdown.h"

namespace qv {

namespace {

void add(Node& parent, const Value& row) {
    const std::string name = row["name"].text();
    AniOptions options{.frameTime = row["time"].num(0.08), .opacity = 255};
    if (const double pause = row["pause"].num(); pause > 0)  // between two rounds, during which nobody sees it
        options.actionCallback = [pause](Sprite& sprite, const Action& round) {
            sprite.run(forever(seq(show(), round, hide(), wait(pause))));
        };
    auto* sprite = parent.add(newAniSprite("animation/home/" + name + ".plist", options));
    sprite->setPosition({static_cast<float>(row["x"].num()), static_cast<float>(row["y"].num())});
    sprite->setScale(static_cast<float>(row["scale"].num(1)));
    sprite->setFlip(row["mirrored"].is(1), false);
    sprite->setZ(static_cast<float>(row["z"].num()));
}

void addAll(Node& parent, const Value& rows) {
    for (const Value& row : rows.rows()) add(parent, row);
}

}  // namespace

Value readCityLife() {
    return qvDataManager::readJsonFromFile("city/life.json")[std::to_string(gqvGlobalManager().getRace())];
}

void addLife(CityMap& map, const Value& life) {
    for (int layer = 1; layer <= CityMap::kLayers; ++layer) addAll(map.layer(layer), life[std::to_string(layer)]);
}

void addLife(Node& element, const Value& life, std::string id) {
    const Value rows = life["buildings"][id];
    Value fires = Value::list(), others = Value::list();
    for (const Value& row : rows.rows()) (row["name"].text() == "ani_wall" ? fires : others).push(row);
    addAll(element, others);
    if (fires.size() == 0) return;
    auto* burning = element.add<Node>();  // while the wall is damaged
    addAll(*burning, fires);
    everySecond(element, [burning] { burning->setVisible(!gqvGlobalManager().isWallDefenceFull()); });
}

}  // namespace qv
