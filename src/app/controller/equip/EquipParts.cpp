#include "app/controller/equip/EquipParts.h"

#include "app/constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

std::unique_ptr<Node> createPieceOnBack(const Value& card) {
    constexpr Size kBack{118, 118};
    auto back = qvdisplay::createScale9Back2(kBack);
    auto face = std::make_unique<FaceButton>(card);
    face->setNumVisibleMethod(false);
    place(*back, std::move(face), {kBack.w / 2, kBack.h / 2});
    return back;
}

std::unique_ptr<Node> createTitledFrame(Size size, const std::string& title) {
    auto frame = qvdisplay::createScale9Back2(size);
    place(*frame, qvdisplay::newLabel2(title, fontSize18, yellowColor), {size.w / 2, size.h - 24});
    return frame;
}

void addNote(Node& view, const std::string& text, float y) {
    auto line = std::make_unique<Node>();
    const Node* star = place(*line, qvdisplay::newLabel2("*", fontSize20, redColor), {0, 8}, kByLeft);
    const Node* words =
        place(*line, qvdisplay::newLabel2(text, fontSize18, darkColor), {star->size().w + 6, 12}, kByLeft);
    line->setSize({star->size().w + 6 + words->size().w, 24});
    place(view, std::move(line), {view.size().w / 2, y});
}

}  // namespace qv
