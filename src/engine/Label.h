// Text. Its size is right as soon as it is made or changed; an unchanged text costs nothing.
#pragma once

#include <string>

#include "engine/Node.h"
#include "engine/TextLayout.h"

namespace qv {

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
    TextLayout layout_;
};

}  // namespace qv
