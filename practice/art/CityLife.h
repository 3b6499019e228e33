// Moving things of the city: each gives the frames of one list, which ends where it begins.
#pragma once

#include <cmath>
#include <vector>

#include "Order.h"
#include "Recipes.h"

namespace art {

using Frames = std::vector<Picture>;
Frames empty(const Order&, int otherwise);  // as many clear frames as the order wants

inline float part(float v) { return v - std::floor(v); }
float jitter(int i, int k);  // 0 to 1, the same for the same numbers
// Soft round touch of colour; `hard` 0 fades from the middle, 1 has a clear rim.
void dab(Picture&, float x, float y, float r, std::uint32_t colour, float alpha, float hard = 0);

// Made of solids
Frames stroll(const Order&);           // a few people walk in a long loop; a cart or a rider may stand in for them
Frames drive(const Order&);            // a cart that rolls to the right; whoever shows it moves it
void carriage(const Order&, Output&);  // the same as a figure; see FORMATS.md
Frames stay(const Order&);             // guards look around, a smith strikes, townsfolk talk
Frames fountainFrames(const Order&);
Frames mill(const Order&);
Frames hover(const Order&);  // stones or souls that hover and sway

}  // namespace art
