// People, riders and carts of the city, as small solids in the same light as its buildings.
#pragma once

#include "Site.h"

namespace art {

enum class Folk { Man, Woman, Child, Guard, Mage, Smith, Porter, Skeleton, Cultist };

struct Pose {
    float x = 0, y = 0, z = 0;  // on the ground, in units of the buildings
    float heading = 0;          // radians; 0 looks along x, to the lower right
    float step = -1;            // 0 to 1 through two steps; below 0 he stands
    float arm = 0;              // 0 down, 1 raised: a smith's hammer, a greeting
    int look = 0;               // picks the colours of the clothes
};
void person(Site&, Folk, const Pose&);
void horse(Site&, const Pose&, bool rider);
void cart(Site&, const Pose&);  // drawn by a horse
void windmill(Site&, float turn);
void fountain(Site&);

}  // namespace art
