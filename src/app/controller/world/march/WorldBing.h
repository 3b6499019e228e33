// An army on the map. It marches, fights where it was sent, and marches home; its place follows from the clock.
#pragma once

#include "app/world/MarchMove.h"
#include "engine/Node.h"

namespace qv {

class ArmyBlock;
namespace fight {
struct TroopShot;
}

class WorldBing : public Node {
public:
    // `ground` and `sky` hold the dust and the banners of all armies, so that each kind is drawn at one go.
    struct Layers {
        Node &ground, &sky;
    };
    WorldBing(const Value& march, const Value& teams, const MapGeometry&, Layers);

    const Value& march() const { return march_; }
    void udpateQueue(const Value& march);  // a newer record of it: it is hurried, fights, or turns home
    void frameUpdate();
    void onRemoved() override;
    bool over() const;  // it has gone into its goal
    bool covers(Vec2 onMap) const;
    Vec2 middle() const;  // on the map

private:
    void addTeams(const Value& teams);
    void fight();
    void addClash();
    void shoot(std::size_t block, int volley);
    Vec2 goal() const;  // what it fights, on the map
    void face(bool left);

    Value march_;
    const MapGeometry& map_;
    MarchMove move_;
    Node* body_;
    Weak<Node> dust_, banner_, clash_, missiles_;
    std::vector<ArmyBlock*> blocks_{};
    std::vector<const fight::TroopShot*> shots_{};  // of each block; null: they fight hand to hand
    bool fighting_ = false;
};

}  // namespace qv
