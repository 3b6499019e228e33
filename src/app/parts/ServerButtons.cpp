#include "app/parts/ServerButtons.h"

#include "constant/gameSys.h"
#include "kit/qvButton.h"

namespace qv {

qvButton* addServerButton(Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed,
                          Node* boxNode) {
    const Value type = record["type"];
    ButtonOptions options{.look = type.is(2) ? Look::Quiet : Look::Main,
                          .text = record["name"].text(),
                          .fontsize = gameSys::fontSize22,
                          .swallowTouches = boxNode == nullptr,  // from a button in a list the list can be dragged
                          .boxNode = boxNode,
                          .clickCallback = std::move(pressed)};
    if (!type.is(1) && !type.is(2)) {
        options.size = Size{106, 47};
        options.look.reset();
    }
    return parent.add<qvButton>(middle, options);
}

}  // namespace qv
