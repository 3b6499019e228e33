// The land outside the walls, with its numbered plots and what stands on them.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class FieldBuilding;
class MapScroll;
class qvButton;

struct FieldCalls {
    std::function<void(int place)> free{};             // a free plot was touched
    std::function<void(const Value& record)> built{};  // a building
};

class FieldMap : public Node {
public:
    explicit FieldMap(FieldCalls);

    void show(const Value& field);                             // all plots
    void update(const std::string& place, const Value& plot);  // one, with what stands on it now
    void raised(const std::string& place, const Value& plot);

    qvButton* button(const Value& place) const;             // of the plot or what stands on it; null: there is none
    FieldBuilding* building(const std::string& key) const;  // "13_4": of this kind on that plot
    void pointAt(const Value& place);                       // brings the plot into view, with an arrow over it
    void clearTapIcon();
    void centre(const Node& thing);

private:
    void addGround();
    void addPlot(int number, Vec2 middle, const std::string& ground);
    void put(const std::string& place, const Value& record);
    void tapped(int place);

    struct Plot {
        qvButton* tile = nullptr;
        Weak<FieldBuilding> building;
    };

    FieldCalls calls_;
    MapScroll* scroll_;
    Node *land_, *plots_ = nullptr;
    std::map<std::string, Plot> all_;  // by number
    Weak<Node> arrow_;
    bool touched_ = false;  // pictures overlap: of one touch only the topmost counts
};

}  // namespace qv
