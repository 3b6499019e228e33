// All that the server has to tell about a hero or a piece of equipment: titled sections of rows, texts, pictures and
// skills, one below the other.
#pragma once

#include <memory>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class ScrollView;

// `setTitle`: above what a whole set of equipment gives; `view`: where they scroll, and pictures can be touched.
std::unique_ptr<Node> createInfoSections(
    const Value& sections, float width, const std::string& setTitle = {}, Node* view = nullptr);

// What is too long scrolls, from the top.
std::unique_ptr<ScrollView> createScroll(Size view, std::unique_ptr<Node> content);

}  // namespace qv
