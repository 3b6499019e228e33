// What tips have in common: the frame, yellow headlines, lines of title and content, and room for more than the screen.
#pragma once

#include <memory>

#include "constant/gameSys.h"
#include "engine/Label.h"
#include "kit/list/Column.h"

namespace qv::tips {

std::unique_ptr<Node> framed(Column&);  // ready to show; taller than the screen, it scrolls
void addFrame(Node& box);
std::unique_ptr<Node> line(float width);  // between two sections

std::unique_ptr<Label> text(const Value& text, Colour = gameSys::WhiteColor);

// Places a part by its upper left corner, measured from the block's own.
template <class T>
T* placeFromTop(Node& block, std::unique_ptr<T> part, float left, float below) {
    part->setAnchor({0, 1});
    part->setPosition({left, block.size().h - below});
    return block.add(std::move(part));
}
std::unique_ptr<Node> block(Size);

}  // namespace qv::tips
