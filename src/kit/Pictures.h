// Plain pictures with a habit: full-screen backgrounds, rows of stars. Everything else is add<Sprite>("…").
#pragma once

#include <memory>
#include <string_view>

#include "engine/Sprite.h"

namespace qv::qvdisplay {

enum class Cover { Middle, Bottom, Top };  // where the picture stays when more of it is there than fits

// Scaled to cover the area, the screen if empty, and placed for a parent as large as the screen.
std::unique_ptr<Sprite> createFullScreenBitmapByName(std::string_view file, Cover = Cover::Middle, Size area = {});

inline constexpr int kMostStars = 20;  // nobody has more, whatever an answer says
std::unique_ptr<Node> createStarNode(int count, float between = 0);

// Shows only what lies in the largest circle around the node's middle; of no node, nothing.
std::unique_ptr<Node> createMaskCircleNodeWithShape(std::unique_ptr<Node>);
std::unique_ptr<Node> createMaskCircleSpriteWithShape(std::string_view picture);
// Only as much of each pixel as the mask is opaque there: soft edges, too. As large as the mask.
std::unique_ptr<Sprite> createMaskCircleSpriteWithImage(std::string_view picture, std::string_view mask);
std::unique_ptr<Node> clipCircleNode(std::unique_ptr<Node>, float radius = 10);  // rounds its corners

Action getLineupHeroAnimation(int kind);  // the ring under a hero of the line-up: 1 yellow, 2 blue, 3 green, 4 purple

}  // namespace qv::qvdisplay
