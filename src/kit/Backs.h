// Stretching backs and frames of panels, cells and windows: their corners keep their size. The numbers are those that
// artists and screens know them by; 2 is the dark panel that lies under almost everything.
//     node->add(qvdisplay::createScale9Back2({300, 200}));
#pragma once

#include <memory>
#include <string_view>

#include "engine/Sprite.h"

namespace qv::qvdisplay {

// `used` and `middle` count from the picture's upper left corner, see Scale9.
std::unique_ptr<Scale9> scale9BgCustom(std::string_view picture, Rect used, Rect middle, Size);
std::unique_ptr<Scale9> create9Png(std::string_view picture, Vec2 margin, Size);  // corners of the margin's size

std::unique_ptr<Scale9> createScale9Back1(Size);
std::unique_ptr<Scale9> createScale9Back2(Size);
std::unique_ptr<Scale9> createScale9Back4(Size);
std::unique_ptr<Scale9> createScale9Back5(Size);  // parchment
std::unique_ptr<Scale9> createScale9Back6(Size);  // the chosen one's frame
std::unique_ptr<Scale9> createScale9Back7(Size);
std::unique_ptr<Scale9> createScale9Back8(Size);
std::unique_ptr<Scale9> createScale9Back10(Size);  // ornate
std::unique_ptr<Scale9> createScale9Back11(Size);
std::unique_ptr<Scale9> createScale9Back12(Size);  // the windows' outer board
std::unique_ptr<Scale9> createScale9Back13(Size);
std::unique_ptr<Scale9> createScale9Back14(Size);  // glow
std::unique_ptr<Scale9> createScale9Kuang3(Size);
std::unique_ptr<Scale9> createStripe(Size);  // under every second row
std::unique_ptr<Scale9> createWindowPaper(Size);
std::unique_ptr<Scale9> createWindowFrame(int kind, Size);  // thin, in two colours: 1 and 2

std::unique_ptr<Node> onBand(std::unique_ptr<Node> words);  // dark, so that they can be read on any painting

void addCorner1(Node&);  // ornaments in the four corners

}  // namespace qv::qvdisplay
