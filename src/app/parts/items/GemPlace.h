// A place for a gem in a piece of equipment, wherever the piece is looked at. A touch leads on: an empty place to the
// bag's gems, a gem to what can be done with it.
#pragma once

#include <memory>

#include "base/Value.h"

namespace qv {

class FaceButton;

inline constexpr int kGemPlaces = 4;

// `place`, from 1. Null: the piece has no such place.
std::unique_ptr<FaceButton> createGemPlace(const Value& piece, int place);

}  // namespace qv
