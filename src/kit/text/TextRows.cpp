#include "kit/text/TextRows.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "kit/text/Colours.h"

namespace qv {

TextRows::TextRows(const Value& rows, float width, TextRowsLook look) {
    const auto label = [&](const Value& text, const Value& colour, Colour usual, float outline,
                           const std::string& name) {
        Label* made = add<Label>(
            text.text(), TextStyle{
                             .size = look.fontSize,
                             .colour = qvdisplay::hexToRGB(colour, usual),
                             .font = std::string(gameSys::fontName_Hei),
                             .outline = outline});
        made->setName(name);
        made->setAnchor({0, 1});
        return made;
    };
    float height = 0;  // the last row is the lowest
    for (std::size_t row = rows.size(); row-- > 0;) {
        const Value record = rows.at(row);
        const std::string number = std::to_string(row + 1);
        Label* title =
            label(record["title"], record["title_color"], look.titleColor, look.titleOutline, "title" + number);
        Label* content = label(
            record["content"], record["content_color"], look.contentColor, look.contentOutline, "content" + number);
        const float x = std::max(look.contentPositionX, title->size().w + look.lrPadding);
        const float oneLine = content->size().w;
        content->setBox({width - x, 0}, look.contentAlignment);
        const float top = height + std::max(title->size().h, content->size().h);
        const float lower = record["type"].text() == "help" ? 25 : 0;
        title->setPosition({0, top});
        content->setPosition({x, top - lower});
        if (record["type"].present() && record["ico"].present()) {
            Sprite* icon = add<Sprite>(record["ico"].text());
            icon->setScale(0.5f);
            icon->setAnchor({1, 0.5f});
            icon->setPosition({width - oneLine, top - lower - 12});
        }
        height = top + look.udPadding;
    }
    setSize({width, rows.size() ? height - look.udPadding : 0});
}

void TextRows::setStringWithName(std::string_view name, const Value& text, const Value& colour) {
    auto* label = dynamic_cast<Label*>(child(name));
    if (!label) return;
    label->setText(text.text());
    if (colour.present()) label->setTextColour(qvdisplay::hexToRGB(colour, label->style().colour));
}

}  // namespace qv
