#include "kit/text/RichTextEx.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "kit/Place.h"

namespace qv {

RichTextEx::RichTextEx(RichText::Style normal)
    : reader_(std::move(normal), {.faces = false, .bareColours = false, .ownTags = true}) {}

RichTextEx& RichTextEx::setMultiLineMode(bool on) {
    multiLine_ = on;
    layOut();
    return *this;
}

RichTextEx& RichTextEx::setText(const Value& text, TagCallback tagCallback) {
    if (!text.present()) return *this;
    removeChildren();
    elements_.clear();
    for (const RichText::Piece& piece : reader_.read(text.text())) switch (piece.kind) {
            case RichText::Piece::Kind::Text:
                addRichLabel(piece.text, piece.style);
                break;
            case RichText::Piece::Kind::Picture: {
                auto picture = std::make_unique<Sprite>(piece.text);
                if (picture->empty()) break;
                if (piece.size.w > 0 && piece.size.h > 0) picture->setSize(piece.size);
                addCustomNode(std::move(picture));
                break;
            }
            case RichText::Piece::Kind::LineEnd:
                addNewLine();
                break;
            case RichText::Piece::Kind::OwnTag:
                addCustomNode(tagCallback ? tagCallback(piece.text, *this) : defaultCb(piece.text, piece.style));
                break;
            case RichText::Piece::Kind::Face:
                break;
        }
    layOut();
    return *this;
}

// Words that blink, turn or come and go.
std::unique_ptr<Node> RichTextEx::defaultCb(std::string_view tag, const RichText::Style& style) {
    const std::pair<std::string_view, Action> moves[] = {
        {"blink ", blink(10, 10)},
        {"rotate ", seq(wait(0.1), rotateBy(5, 0))},
        {"scale ", seq(scaleTo(0.1f, 1), scaleTo(1, 1))}};
    for (const auto& [name, move] : moves) {
        if (!tag.starts_with(name)) continue;
        auto words =
            std::make_unique<Label>(tag.substr(name.size()), TextStyle{.size = style.size, .colour = style.colour});
        words->run(forever(move));
        auto place = std::make_unique<Node>();  // it moves around its middle
        place->setSize(words->size());
        placeNode(*place, std::move(words), {place->size().w / 2, place->size().h / 2}, kByMiddle);
        return place;
    }
    return nullptr;
}

// One label for each row's share of a run, so that long texts can break.
void RichTextEx::addRichLabel(std::string_view text, const RichText::Style& style) {
    const TextStyle look{.size = style.size, .colour = style.colour, .font = style.font, .outline = style.outline};
    while (!text.empty()) {
        const bool breaks = multiLine_ && size().w > 0;
        const std::size_t bytes = breaks ? fitText(text, look, size().w).bytes : text.size();
        elements_.push_back(add<Label>(text.substr(0, bytes), look));
        text.remove_prefix(bytes);
    }
}

void RichTextEx::addCustomNode(std::unique_ptr<Node> node) {
    if (node) elements_.push_back(add(std::move(node)));
}

void RichTextEx::addNewLine() { elements_.push_back(nullptr); }

void RichTextEx::layOut() {
    const float room = multiLine_ ? size().w : 0;
    float widest = 0, above = 0;
    for (std::size_t first = 0; first < elements_.size();) {
        float width = 0, height = 0;
        std::size_t end = first;
        for (; end < elements_.size() && elements_[end]; ++end) {
            const Size size = elements_[end]->size();
            if (room > 0 && width > 0 && width + size.w > room) break;
            width += size.w;
            height = std::max(height, size.h);
        }
        above += height;
        float x = 0;
        for (std::size_t i = first; i < end; ++i) {
            Node& node = *elements_[i];
            node.setAnchor({0, 0});
            node.setPosition({x, -above});
            x += node.size().w;
        }
        widest = std::max(widest, width);
        first = end < elements_.size() && !elements_[end] ? end + 1 : end;
    }
    if (!multiLine_) setSize({widest, above});
    for (Node* element : elements_)
        if (element) element->setPosition(element->position() + Vec2{0, size().h});
}

}  // namespace qv
