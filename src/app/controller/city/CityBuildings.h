// What stands on the city's map: the buildings, which can be tapped, and everything around them. Pictures overlap and
// a drag may start anywhere, so one gesture can touch several buildings: only the topmost reacts, and only to a tap.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BuildingPlate;
class CityMap;
class qvButton;

struct Building {
    qvButton* button = nullptr;
    int layer = 0;
    Vec2 namePoint;
    BuildingPlate* plate = nullptr;  // only with a record of its own
    bool valid = false;              // the touch that just ended meant it
};

class CityBuildings {
public:
    CityBuildings(CityMap&, std::function<void(int id)> tapped);

    const std::map<int, Building>& all() const { return buildings_; }
    Building* find(const Value& id);

    void forgetTouch() { firstTouched_ = 0; }  // its end will not come: the page went away

    // Names, levels, work and signs, from the data tables.
    void createBuidingTimeNode();
    void updateBuidingQueueTimeNode();
    void updateWallDefence(double value, double max);
    void showRedDot();

private:
    void createInsideElement(int layer);
    void addBuilding(const Value& element, int layer, const std::string& picture);
    void touched(int id);
    void released(int id);
    void clicked(int id);

    CityMap& map_;
    std::function<void(int)> tapped_;
    Value life_;
    std::map<int, Building> buildings_;
    int firstTouched_ = 0;  // the building that this gesture means
};

}  // namespace qv
