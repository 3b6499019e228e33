#include "kit/Colouring.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/Painter.h"

namespace qv::qvdisplay {

namespace {

bool isLabel(const Node& node) { return dynamic_cast<const Label*>(&node) != nullptr; }

template <class F>
void forTree(Node& node, const F& change) {
    change(node);
    for (const auto& child : node.children())
        if (!child->children().empty() || !isLabel(*child)) forTree(*child, change);
}

}  // namespace

void darkNode(Node& node, const std::vector<std::string_view>& leaveAlone) {
    alphaSprite(node);
    for (const auto& child : node.children()) {
        const bool single = child->children().empty();
        const bool named = std::find(leaveAlone.begin(), leaveAlone.end(), child->nodeName()) != leaveAlone.end();
        if (!single || (!isLabel(*child) && !named)) forTree(*child, alphaSprite);
    }
}

void lockNode(Node& node) {
    forTree(node, [](Node& part) { part.setProgram(Program::DarkGrey); });
}

void alphaSprite(Node& node) { node.setProgram(Program::Grey); }

void lightNode(Node& node, const std::optional<Outline>& outline) {
    forTree(node, [&](Node& part) { alphaLightSprite(part, outline); });
}

void alphaLightSprite(Node& node, const std::optional<Outline>& outline) {
    node.setProgram(outline ? Program::Light : Program::Normal);
    if (outline) node.setOutline(*outline);
}

void whiteLightNode(Node& node) { lightNode(node, Outline{}); }
void recoveryNode(Node& node) { node.setProgram(Program::Normal); }

void colorNode(Node& node, Colour colour) {
    for (const auto& child : node.children()) {
        child->setColour(colour);
        colorNode(*child, colour);
    }
}

void fadeTo(Node& node, int opacity, double seconds) {
    node.run(qv::fadeTo(opacity, seconds));
    if (node.passesOpacity()) return;
    for (const auto& child : node.children()) fadeTo(*child, opacity, seconds);
}

}  // namespace qv::qvdisplay
