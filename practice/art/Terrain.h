// The land of the world map: which ground lies where, what grows there, and where nobody can live. All of it follows
// from the place alone, so the art maker draws the same land that the practice server peoples.
//
// Corners of the tiles lie at whole numbers (x, y) whose sum is odd, 128 and 64 points apart; the middles of the tiles
// lie at those whose sum is even. Both count from the upper left corner of the map.
#pragma once

#include <array>
#include <cstdint>

namespace art {

// Where two of them meet in one tile, the later one stays. Only the painted map knows Frost and Scorch: the pale grass
// of the cold land and the baked earth of the burnt one.
enum Terrain : std::uint8_t { Grass, Frost, Scorch, Meadow, Snow, Ash, Dry, Rock, Water };
enum Climate : std::uint8_t { Mild, Cold, Burnt };

constexpr int kLandWide = 1024, kLandHigh = 1024;  // points of one kind or the other

Terrain terrainAt(int x, int y);  // of a corner
Climate climateAt(int x, int y);
bool isShut(int x, int y);  // a tile of water or mountains

using Corners = std::array<Terrain, 4>;  // of a tile: top, right, bottom, left
bool isShut(const Corners&);
int sceneryAt(int x, int y, const Corners&);  // what grows on a tile: the number of its picture; 0: nothing
float forestAt(float x, float y);             // above 0: woods, the thicker the more

}  // namespace art
