// The ground of the world map: exactly the cells that the screen shows, in few batches, however long the way. The tiles
// of the cold and the burnt land are read when they come into sight. Beyond the edge lies bare rock.
#pragma once

#include <array>
#include <vector>

#include "app/world/WorldLand.h"
#include "engine/Node.h"
#include "engine/Sheets.h"

namespace qv {

class GroundLayer : public Node {
public:
    explicit GroundLayer(const WorldLand&);

protected:
    void draw(Painter&) override;

private:
    const FrameRef& picture(int number);

    const WorldLand& land_;
    std::array<FrameRef, 256> pictures_{};
    std::vector<std::pair<const Frame*, Vec2>> shown_;  // kept for its room
};

}  // namespace qv
