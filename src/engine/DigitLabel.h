// A text made of the cells of one picture: numbers in the game's own shapes. The cells follow each other in the order
// of the characters, row by row; characters that the picture lacks are left out.
#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/Sheets.h"

namespace qv {

class DigitLabel : public Node {
public:
    DigitLabel(std::string_view text, std::string_view picture, Size cell, char first = '0');

    void setText(std::string_view);
    const std::string& text() const { return text_; }
    std::string_view content() const override { return text_; }

protected:
    void draw(Painter&) override;

private:
    std::string text_;
    FrameRef frame_;  // null: the picture is missing
    Size cell_;
    char first_;
    std::vector<Piece> pieces_;
};

}  // namespace qv
