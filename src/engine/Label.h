// Text. Its size is right as soon as it is made or changed; an unchanged text costs nothing.
#pragma once

#include <string>

#include "engine/Node.h"

namespace qv {

enum class AlignX : std::uint8_t { Left, Middle, Right };
enum class AlignY : std::uint8_t { Top, Middle, Bottom };

struct TextStyle {
    float size = 18;
    Colour colour{};
    std::string font{};  // empty: the game's own
    float outline = 0;   // the label's size includes it on both sides
    Colour outlineColour = kBlack;
    float kerning = 0;  // extra space between characters, may be below 0
    float lineSpacing = 0;
    Size box{};  // 0: as wide or high as the text; a width breaks lines between any two characters
    AlignX x = AlignX::Left;
    AlignY y = AlignY::Top;
    bool breakWords = true;  // off: lines break at blanks only
};

class Label : public Node {
public:
    explicit Label(std::string_view text, float size = 18);
    Label(std::string_view text, TextStyle);

    void setText(std::string_view);
    const std::string& text() const { return text_; }
    const TextStyle& style() const { return style_; }
    void setStyle(TextStyle);
    void setTextColour(Colour);
    std::string_view content() const override { return text_; }

protected:
    void draw(Painter&) override;

private:
    void layOut();

    std::string text_;
    TextStyle style_;
};

}  // namespace qv
