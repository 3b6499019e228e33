// Text. Its size is right as soon as it is made or changed; an unchanged text costs nothing.
#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/TextLayout.h"

namespace qv {

class GlyphAtlas;
class Texture;

class Label : public Node {
public:
    explicit Label(std::string_view text, float size = 18);
    Label(std::string_view text, TextStyle);

    void setText(std::string_view);
    const std::string& text() const { return text_; }
    const TextStyle& style() const { return style_; }
    void setTextColour(Colour);
    void setFontSize(float);
    void setBox(Size, AlignX = AlignX::Left, AlignY = AlignY::Top);  // see TextStyle
    std::string_view content() const override { return text_; }

protected:
    void draw(Painter&) override;

private:
    struct Quad {
        const Texture* page = nullptr;  // null: nothing to draw
        Rect place, part;
    };

    // Only lines that come into sight are fetched from the glyph atlas.
    struct Line {
        std::size_t first = 0, end = 0;  // characters
        bool fetched = false;
    };

    void layOut();
    void findLines();
    Rect around(const Line&) const;
    void fetch(const Line&, GlyphAtlas&);

    std::string text_;
    TextStyle style_;
    TextLayout layout_;
    std::vector<Line> lines_;
    std::vector<Quad> quads_;  // one a character
    unsigned generation_ = 0;  // of the glyph atlas that the quads are from; 0: none yet
};

}  // namespace qv
