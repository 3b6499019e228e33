// Pieces of the equipment workshop's views.
#pragma once

#include <memory>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

std::unique_ptr<Node> createPieceOnBack(const Value& card);
std::unique_ptr<Node> createTitledFrame(Size, const std::string& title);
void addValues(Node& frame, const Value& lines, const Value& gains = {});  // of a piece, and what each will gain
void addNote(Node& view, const std::string& text, float y);                // behind a red star, in the middle

}  // namespace qv
