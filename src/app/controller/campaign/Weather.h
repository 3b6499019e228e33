// What moves over a chapter's painting: snow, rain, leaves, embers, dust in the light; and the mist over what is still
// closed. Its kinds and their numbers come with the paintings: "config/stageWeather.json".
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
Colour mistOver(const Value& map);
void addMist(Node& painting, Colour, Vec2 ground, float z);

}  // namespace qv
