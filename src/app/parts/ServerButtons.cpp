#include "app/parts/ServerButtons.h"

#include "constant/buttonLook.h"
#include "constant/gameSys.h"
#include "kit/qvButton.h"

namespace qv {

std::optional<Look> lookOf(const Value& type) {
    switch (type.integer()) {
        case buttonLook::kMain:
            return Look::Main;
        case buttonLook::kQuiet:
            return Look::Quiet;
        case buttonLook::kGo:
            return Look::Go;
        case buttonLook::kDanger:
            return Look::Danger;
        default:
            return {};
    }
}

qvButton* addServerButton(
    Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed, Node* boxNode) {
    ButtonOptions options{
        .look = lookOf(record["type"]),
        .text = record["name"].text(),
        .fontsize = gameSys::fontSize22,
        .swallowTouches = boxNode == nullptr,  // from a button in a list the list can be dragged
        .boxNode = boxNode,
        .clickCallback = std::move(pressed)};
    if (!options.look) options.size = Size{106, 47};
    auto* button = parent.add<qvButton>(middle, options);
    button->setName(record["parm"].json());  // who presses on when its row has gone does not mean the next one
    return button;
}

}  // namespace qv
