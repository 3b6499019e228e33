// How a whole tree of nodes is drawn: greyed, lit, tinted, faded. Labels keep their look when their tree is greyed,
// so that the text of a locked button stays readable.
#pragma once

#include <string_view>
#include <vector>

#include "engine/Node.h"

namespace qv::qvdisplay {

void darkNode(
    Node&, const std::vector<std::string_view>& leaveAlone = {});  // names of direct children without own ones
void lockNode(Node&);     // greys and darkens: what is locked or disabled stands back behind what is not
void alphaSprite(Node&);  // greys this node only

void lightNode(Node&);       // back to normal, with the whole tree: undoes darkNode and lockNode
void whiteLightNode(Node&);  // a white outline around every picture of the tree
void recoveryNode(Node&);    // back to normal, this node only

void colorNode(Node&, Colour = {144, 144, 144});  // tints all descendants, not the node itself
void fadeTo(Node&, int opacity, double seconds);  // the whole tree together

}  // namespace qv::qvdisplay
