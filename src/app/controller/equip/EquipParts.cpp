#include "app/controller/equip/EquipParts.h"

#include <algorithm>

#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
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

void addValues(Node& frame, const Value& lines, const Value& gains) {
    constexpr float kTitle = 40, kBelow = 8, kHighest = 30, kText = 21, kEdge = 16;
    const Size room = frame.size();
    const float step = std::min(kHighest, (room.h - kTitle - kBelow) / static_cast<float>(lines.size()));
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const float y = room.h - kTitle - step * (static_cast<float>(i) + 0.5f);
        auto line = std::make_unique<Node>();
        const Value row = lines.at(i), gain = gains.at(i);
        const auto add = [&](const std::string& words, Colour colour, float x) {
            return x + place(*line, qvdisplay::newLabel2(words, fontSize18, colour), {x, kText / 2}, kByLeft)->size().w;
        };
        float width = add(row["title"].text() + "   " + row["content"].text(), whiteColor, 0);
        if (gain.present()) width = add("+" + gain.text(), greenColor, std::max(width + 12, 148.f));
        line->setSize({width, kText});
        fit(*line, std::min(room.w - 2 * kEdge, width * step / kText));
        place(frame, std::move(line), {kEdge, y}, kByLeft);
    }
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
