#include "app/parts/ServerButtons.h"

#include "constant/buttonLook.h"
#include "constant/gameSys.h"
#include "kit/qvButton.h"

namespace qv {

Look lookOf(const Value& type) {
    return type.is(buttonLook::kDanger) ? Look::Danger : type.is(buttonLook::kQuiet) ? Look::Quiet : Look::Main;
}

qvButton* addServerButton(
    Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed, Node* boxNode) {
    const Value type = record["type"];
    ButtonOptions options{
        .look = lookOf(type),
        .text = record["name"].text(),
        .fontsize = gameSys::fontSize22,
        .swallowTouches = boxNode == nullptr,  // from a button in a list the list can be dragged
        .boxNode = boxNode,
        .clickCallback = std::move(pressed)};
    if (options.look == Look::Main && !type.is(buttonLook::kMain)) {
        options.size = Size{106, 47};
        options.look.reset();
    }
    return parent.add<qvButton>(middle, options);
}

}  // namespace qv
