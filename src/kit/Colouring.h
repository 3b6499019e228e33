// How a whole tree of nodes is drawn: greyed, lit, tinted, faded. Labels keep their look when their tree is greyed,
// so that the text of a locked button stays readable.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/Node.h"

namespace qv::qvdisplay {

void darkNode(
    Node&, const std::vector<std::string_view>& leaveAlone = {});  // names of direct children without own ones
void lockNode(Node&);     // greys and darkens: what is locked or disabled stands back behind what is not
void alphaSprite(Node&);  // greys this node only

// An outline around every picture of the tree; without one back to normal: undoes darkNode and lockNode.
void lightNode(Node&, const std::optional<Outline>& = {});
void alphaLightSprite(Node&, const std::optional<Outline>& = {});  // the same, this node only
void whiteLightNode(Node&);
void recoveryNode(Node&);  // back to normal, this node only

void colorNode(Node&, Colour = {144, 144, 144});  // tints all descendants, not the node itself
void fadeTo(Node&, int opacity, double seconds);  // the whole tree together

}  // namespace qv::qvdisplay
