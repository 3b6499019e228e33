// Titles and values in two columns, as in tables of attributes. Values that are too long go on below.
//     panel->add<TextRows>(reply["data"]["rows"], 300, TextRowsLook{.contentPositionX = 100});
#pragma once

#include "base/Value.h"
#include "constant/gameSys.h"
#include "engine/Node.h"
#include "engine/TextLayout.h"

namespace qv {

struct TextRowsLook {
    float lrPadding = 10, udPadding = 6;  // behind the title, between rows
    float fontSize = gameSys::fontSize18;
    Colour titleColor = kBlack, contentColor = gameSys::red1Color;
    float titleOutline = 0, contentOutline = 0;
    float contentPositionX = 0;  // 0: right behind each title
    AlignX contentAlignment = AlignX::Left;
};

// Records of `title`, `content`, and if they like `title_color`, `content_color`; `type` "res" or "help" with `ico`.
class TextRows : public Node {
public:
    TextRows(const Value& rows, float width, TextRowsLook = {});

    // "title1", "content1" … in the order of the list; the colour stays when none is given.
    void setStringWithName(std::string_view name, const Value& text, const Value& colour = {});
};

}  // namespace qv
