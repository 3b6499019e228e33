#include "app/message/tips/TipParts.h"

#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv::tips {

void addFrame(Node& box) {
    Node* frame = place(box, qvdisplay::createScale9Back11(box.size()), {box.size().w / 2, box.size().h / 2});
    frame->setZ(-1);
}

std::unique_ptr<Node> framed(Column& column) {
    const float most = Stage::get().view().h, margin = 10;
    auto content = column.finish();
    if (content->size().h >= most) {
        const Size whole = content->size();
        auto scroll = std::make_unique<ScrollView>(Size{whole.w, most - margin});
        scroll->inner().adopt(std::move(content));
        scroll->setInnerSize(whole, true);
        scroll->setPosition({0, margin / 2});
        scroll->setSwallows(false);  // a tap closes the tip
        content = std::make_unique<Node>();
        content->setSize({whole.w, most});
        content->adopt(std::move(scroll));
    }
    addFrame(*content);
    return content;
}

std::unique_ptr<Node> line(float width) {
    auto made = std::make_unique<Sprite>("home/line0-6.png");
    made->setSize({width, made->size().h});
    return made;
}

std::unique_ptr<Label> text(const Value& text, Colour colour) {
    return qvdisplay::newLabel2(text, gameSys::fontSize18, colour);
}

std::unique_ptr<Node> block(Size size) {
    auto made = std::make_unique<Node>();
    made->setSize(size);
    return made;
}

}  // namespace qv::tips
