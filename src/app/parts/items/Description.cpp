#include "app/parts/items/Description.h"

#include "engine/ScrollView.h"
#include "kit/Place.h"

namespace qv {

void addDescription(Node& parent, const Value& words, const Rect& box, const qvdisplay::NewRichTextOptions& look) {
    auto text = qvdisplay::newRichText({box.w, 0}, words, look);
    const float height = text->size().h;
    if (height <= box.h) {
        place(parent, std::move(text), {box.x, box.y + box.h}, kByTopLeft);
        return;
    }
    auto* scroll = place<ScrollView>(parent, {box.x, box.y}, kByBottomLeft, Size{box.w, box.h});
    scroll->setInnerSize({box.w, height}, true);
    place(scroll->inner(), std::move(text), {0, height}, kByTopLeft);
}

}  // namespace qv
