// All armies on the map with their tracks. The server tells of an army by an entry (who marches, with which troops);
// later records of the same march keep it up to date.
#pragma once

#include <deque>

#include "app/controller/world/march/QueueLine.h"
#include "app/controller/world/march/WorldBing.h"

namespace qv {

class WorldMap;

class MarchLayer : public Node {
public:
    explicit MarchLayer(const WorldMap&);

    void otherPersonMoveStart(const Value& entry);  // one army is made a frame
    void personMoveUpdate(const Value& march);      // a march of the player's own
    void fight(WorldBing&);                         // of another lord: it has reached what it attacks
    void removeBingNode(const Value& march);        // with its track
    void removeLost();                              // armies of the player's own whose marches are over
    void updateLine();                              // the tracks of the player's own marches
    void frameUpdate();

    WorldBing* find(const Value& march) const;  // by `key`, else `id`; null: not on the map
    WorldBing* at(Vec2 onMap) const;

private:
    void update(const Value& march, const Value& entry);
    void addLine(const Value& march);
    void leaveInPeace(const WorldBing&);
    void remove(WorldBing&);

    const WorldMap& map_;
    Node *lines_, *armies_;
    std::deque<Value> waiting_;  // entries
};

}  // namespace qv
