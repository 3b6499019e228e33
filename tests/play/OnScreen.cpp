#include "play/OnScreen.h"

#include <algorithm>
#include <cmath>

#include "engine/Label.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

namespace qv {
namespace {

std::string withoutBlanks(std::string_view text) {
    std::string kept;
    for (const char c : text)
        if (c != ' ' && c != '\n') kept += c;
    return kept;
}

// Whether a touch on this node ends at something as large as the screen that lies over it: a pop-up, a cover.
bool covered(Stage& stage, const Node& node, Vec2 at) {
    for (const Node* taker : stage.takers(at)) {
        if (node.isPartOf(*taker)) return false;
        const Rect area = taker->screenBox();
        if (area.w >= stage.view().w * 0.9f && area.h >= stage.view().h * 0.9f) return true;
    }
    return false;
}

bool reaches(Stage& stage, const Node& node, Vec2 at, Reach reach) {
    if (!Rect{0, 0, stage.view().w, stage.view().h}.contains(at)) return false;
    for (const Node* above = node.parent(); above; above = above->parent())
        if (above->cuts(at)) return false;
    return reach == Reach::Visible || !covered(stage, node, at);
}

struct Search {
    Stage& stage;
    std::string wanted;
    Reach reach;
    std::vector<Found> whole{}, parts{};

    void look(const Node& node) {
        if (!node.visible() || node.asleep() || node.removed()) return;
        if (!node.content().empty() && node.opacity() > 0) consider(node);
        std::vector<const Node*> children;  // whoever asks for touches may put them in another order
        for (const auto& child : node.children()) children.push_back(child.get());
        for (const Node* child : children) look(*child);
    }

    void consider(const Node& node) {
        const bool isText = dynamic_cast<const Label*>(&node) != nullptr;
        const std::string content = isText ? withoutBlanks(node.content()) : std::string(node.content());
        if (content.find(wanted) == std::string::npos) return;
        const Vec2 middle = node.screenBox().middle();
        if (!reaches(stage, node, middle, reach)) return;
        (content == wanted && !wanted.empty() ? whole : parts).push_back({std::string(node.content()), isText, middle});
    }
};

void addContents(const Node& node, std::string& contents) {
    if (!node.visible() || node.removed()) return;
    if (!node.content().empty()) contents += (contents.empty() ? "" : " ") + std::string(node.content());
    for (const auto& child : node.children()) addContents(*child, contents);
}

void addButtons(Stage& stage, const Node& node, std::vector<Found>& buttons) {
    if (!node.visible() || node.asleep() || node.removed()) return;
    const auto* button = dynamic_cast<const qvButton*>(&node);
    if (button && button->getTouchEnabled()) {
        const Vec2 middle = node.screenBox().middle();
        std::string contents;
        addContents(node, contents);
        if (contents.empty() && node.parent()) addContents(*node.parent(), contents);
        if (reaches(stage, node, middle, Reach::Touchable)) buttons.push_back({contents, false, middle});
    }
    std::vector<const Node*> children;
    for (const auto& child : node.children()) children.push_back(child.get());
    for (const Node* child : children) addButtons(stage, *child, buttons);
}

}  // namespace

std::vector<Found> findButtons(Stage& stage) {
    std::vector<Found> buttons;
    addButtons(stage, stage.root(), buttons);
    return buttons;
}

std::vector<Found> findOnScreen(Stage& stage, std::string_view wanted, Reach reach) {
    Search search{stage, withoutBlanks(wanted), reach};
    search.look(stage.root());
    std::vector<Found>& found = search.whole.empty() ? search.parts : search.whole;
    constexpr float kLine = 12;  // texts this close in height stand on one line
    std::ranges::stable_sort(found, [](const Found& a, const Found& b) {
        const float lineA = std::floor(a.middle.y / kLine), lineB = std::floor(b.middle.y / kLine);
        return lineA != lineB ? lineA > lineB : a.middle.x < b.middle.x;
    });
    return found;
}

}  // namespace qv
