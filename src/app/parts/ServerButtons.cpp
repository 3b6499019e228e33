#include "app/parts/ServerButtons.h"

#include "constant/gameSys.h"
#include "kit/qvButton.h"

namespace qv {

std::string yellowButtonImage(const Value& type) {
    if (type.is(1)) return "home/btn_y_1.png";
    if (type.is(2)) return "home/btn_y_3.png";
    return {};
}

qvButton* addServerButton(Node& parent, Vec2 middle, const Value& record, std::function<void()> pressed,
                          Node* boxNode) {
    const std::string picture = yellowButtonImage(record["type"]);
    ButtonOptions options{.normalPath = picture,
                          .text = record["name"].text(),
                          .fontsize = gameSys::fontSize22,
                          .swallowTouches = boxNode == nullptr,  // from a button in a list the list can be dragged
                          .boxNode = boxNode,
                          .clickCallback = std::move(pressed)};
    if (picture.empty()) options.size = Size{106, 47};
    return parent.add<qvButton>(middle, std::move(options));
}

}  // namespace qv
