// What moves over the painting of a chapter or a battlefield: snow, rain, leaves, embers, dust in the light. Its kinds
// and their numbers come with the paintings: "config/stageWeather.json", and "config/fieldWeather.json" tells whose air
// lies over which battlefield.
#pragma once

#include <vector>

#include "base/Value.h"
#include "engine/Node.h"
#include "engine/Texture.h"

namespace qv {

// Specks that drift through a box and come in again on its other side.
class Specks : public Node {
public:
    Specks(Size, const Value& kind);

protected:
    void draw(Painter&) override;

private:
    struct Speck {
        Vec2 start;
        float size, speed, phase;  // speed: share of the kind's own
    };

    TextureRef picture_;
    std::vector<Speck> specks_;
    Vec2 drift_;                // points a second
    float sway_, turn_, long_;  // points; turns a second; times as high as wide
    bool glows_, pulses_;
    float time_ = 0;
};

void addWeather(Node& painting, const Value& map);
void addFieldWeather(Node& land, int background);

}  // namespace qv
