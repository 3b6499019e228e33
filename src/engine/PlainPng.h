// The usual kind of PNG file: rows of red, green, blue and alpha, a byte each. Reading it here takes a third of the
// time that libpng needs, and scenes wait for nothing as long as for their pictures.
#pragma once

#include <optional>
#include <string>

#include "engine/Picture.h"

namespace qv {

// Colours are not yet multiplied by alpha. None for files of any other kind and for broken ones.
std::optional<Picture> readPlainPng(const std::string& file);

}  // namespace qv
