// Buildings, trees, goods and open ground as pictures.
#pragma once

#include <string>
#include <vector>

#include "Picture.h"

namespace art {

const Picture& solid(const std::string& plan, bool undead = false);  // by the names of the plans
Picture solid(const std::string& plan, bool undead, double size);    // larger than planned it shows more, and no blur
const Picture& openLand(const std::string& name, bool undead = false);

struct Placed {
    Picture picture;
    double x, y;  // where it stands
};
void stand(Picture& ground, std::vector<Placed>);  // the nearer ones before the others

// Sets small trees, rocks or hamlets along a strip of ground. The picture grows upwards by 120, so that crowns may rise
// over the edge of the ground.
struct Scatter {
    std::vector<std::string> plans;
    int count = 0;
    double top = 0, bottom = 0;  // band in which they stand
    double small = 1, large = 1;
    double haze = 0;
    unsigned seed = 1;
    std::vector<std::pair<double, double>> gaps{};  // x ranges kept free
};
void scatter(Picture& ground, const Scatter&, bool undead, int air);

// Grass and flowers wherever the ground is green: never on roads or in front of things.
void plantMeadow(Picture& ground, int count, bool undead, unsigned seed);

}  // namespace art
