// Light of spells and fires, drawn from noise: a strength for every point, coloured by a run of four tones.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "Picture.h"

namespace art {

// Smooth values between 0 and 1 that repeat after `cells` in both directions.
class Noise {
public:
    explicit Noise(unsigned seed, int cells = 24) : seed_(seed * 0x9E3779B9u), cells_(cells) {}
    float at(float x, float y) const;       // in cells
    float clouded(float x, float y) const;  // three layers, each finer

private:
    float node(int x, int y) const;
    std::uint32_t seed_;
    int cells_;
};

double smooth(double from, double to, double x);  // from 0 to 1, without a corner at either end

// Tones by name: fire, ice, holy, dark, nature, storm, blood, smoke, steel.
struct Tones {
    std::uint32_t dark, middle, light, white;
};
const Tones& tones(std::string_view name);
void glowPoint(std::uint8_t* pixel, float strength, const Tones&);

// One moment of a shape. Its foot is the place that touches the target, as shares from the left and from below.
struct Moment {
    int w = 200, h = 200;
    float t = 0.5f;  // 0 to 1 over the whole list
    unsigned seed = 1;
    float footX = 0.5f, footY = 0.5f;
    std::string colour = "fire";
};
using GlowShape = Picture (*)(const Moment&);
GlowShape shapeNamed(std::string_view name);  // nullptr when there is none

Picture column(const Moment&);   // flames that rise from the foot
Picture burst(const Moment&);    // opens around the foot
Picture ray(const Moment&);      // runs to the right
Picture slash(const Moment&);    // the sweep of a blade, to the right
Picture mark(const Moment&);     // a ring of signs on the ground
Picture bolt(const Moment&);     // lightning from above
Picture missile(const Moment&);  // head to the right, a tail behind; loops
Picture flame(const Moment&);    // a standing fire; loops

// Of single spells (Spells.cpp)
Picture aura(const Moment&);     // a ring on the ground with rising sparks, free in its middle
Picture lance(const Moment&);    // a needle of light to the right
Picture drill(const Moment&);    // turns, its point to the right
Picture claws(const Moment&);    // four long cuts
Picture cross(const Moment&);    // two that cross
Picture flurry(const Moment&);   // many from all sides
Picture blast(const Moment&);    // fire that rolls outwards and tears
Picture hit(const Moment&);      // a flash with splinters
Picture shock(const Moment&);    // a wave over the ground
Picture crack(const Moment&);    // broken ground
Picture tornado(const Moment&);  // a funnel on its foot
Picture pillar(const Moment&);   // a shaft of light
Picture vortex(const Moment&);   // arms of light sucked into the ground
Picture star(const Moment&);     // four long points
Picture orbit(const Moment&);    // small stars that circle; loops
Picture shards(const Moment&);   // crystals that shoot up and shatter

// The outline of an icon made of light (Spirits.cpp). It swings, rushes, falls, rises, spins, holds steady or, without
// a word, looms; `tilt` turns it clockwise, in degrees.
Picture spirit(const Moment&, const std::string& icon, const std::string& moves, float tilt);

}  // namespace art
