// An army on the map: a small formation that marches turned along its way, surrounds what it attacks, and marches home
// again. Who gathers or brings goods travels as one cart. Its place follows from the clock.
#pragma once

#include <vector>

#include "app/world/MarchMove.h"
#include "engine/Node.h"

namespace qv {

class UnitFigure;
namespace fight {
struct TroopShot;
}

Value carriageOf(const Value& race);  // the figure of who gathers

class WorldBing : public Node {
public:
    WorldBing(const Value& march, const Value& teams, const MapGeometry&);

    const Value& march() const { return march_; }
    void udpateQueue(const Value& march);  // a newer record of it: it is hurried, fights, or turns home
    void frameUpdate();
    bool over() const;  // it has gone into its goal
    bool covers(Vec2 onMap) const;
    Vec2 middle() const;  // on the map

private:
    struct Column {
        float behind;                    // the front
        std::vector<UnitFigure*> men{};  // a general stands alone
        const fight::TroopShot* shot{};  // null: they fight hand to hand
    };
    float addMen(const Value& teams);  // gives the length of their formation
    void lineUp(double pace = 0);      // points a second; 0: at once
    void fight();
    void attack(UnitFigure&, const Column&);  // again and again
    void shoot(const UnitFigure&, const fight::TroopShot*);
    Vec2 goal() const;  // the foot of what it fights, seen from here

    Value march_;
    const MapGeometry& map_;
    std::vector<Column> columns_{};
    float length_;
    MarchMove move_;
    bool leaves_ = false;  // its city, one column after another
    bool fighting_ = false;
    Weak<Node> missiles_;
};

}  // namespace qv
