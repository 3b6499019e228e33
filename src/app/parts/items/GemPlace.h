// A place for a gem in a piece of equipment, wherever the piece is looked at. A touch leads on: an empty place to the
// bag's gems, a gem to what can be done with it.
#pragma once

#include <cstdint>
#include <memory>

#include "base/Value.h"

namespace qv {

class FaceButton;

inline constexpr int kGemPlaces = 4;

// Where the piece is looked at: with all that it gives, which stays open when its gems change and has a plus on each
// empty place; or in the workshop, with a plus where he owns a gem for it.
enum class GemPlaceIn : std::uint8_t { Details, Workshop };

// `place`, from 1. Null: the piece has no such place.
std::unique_ptr<FaceButton> createGemPlace(const Value& piece, int place, GemPlaceIn);

}  // namespace qv
