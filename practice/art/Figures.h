// Painted portraits and small unit figures of the art package, fitted to this game.
#pragma once

#include <string>
#include <vector>

#include "Picture.h"
#include "base/Value.h"

namespace art {

// The small figure of a unit in the colours of a side ("blue", "red" …), without its painted ground shadow.
Picture unit(const std::string& path, const std::string& side);
Picture twice(const Picture&);  // doubled by joining corners: edges stay smooth and sharp

// A painted figure `height` high whose lower edge melts away; `portrait` names the painting.
Picture painted(const std::string& portrait, int height, double melting = 0.14);
// The head out of a portrait, `size` square; `head` is [x, y, half side].
Picture head(const std::string& portrait, const qv::Value& head, int size);

// Stands in for figures when the art package is missing: a knight drawn from a few shapes.
Picture drawnKnight(int w, int h, unsigned look, bool red, double lunge = 0);

std::vector<std::string> filesOf(const qv::Value& patterns);  // ["a-{1..3}.png"] gives the three names

}  // namespace art
