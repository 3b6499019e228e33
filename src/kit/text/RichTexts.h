// The rich text of screens: QVRichText with the game's own look, whose links do what the server lets them do.
//     panel->add(qvdisplay::newRichText({300, 0}, mail["content"], {.size = 18}));
#pragma once

#include "base/Single.h"
#include "constant/gameSys.h"
#include "kit/text/QVRichText.h"

namespace qv {

// Carries out actions that the server describes. Without such a service links do nothing.
class LinkActions : public Single<LinkActions> {
public:
    virtual ~LinkActions() = default;
    virtual void executeAction(const Value& action, Node& clickItem) = 0;
};

namespace qvdisplay {

struct NewRichTextOptions {
    float size = gameSys::fontSize24;
    Colour color = gameSys::WhiteColor;
    std::string font{gameSys::fontName_Hei};
    float outline = 2;
    float doOutLine = 0;  // of links in texts without outline
    bool underline = true;
    float verticalSpace = 0;
};

// Breaks at the size's width; what would be higher than its height, if that is not 0, is written smaller.
std::unique_ptr<QVRichText> newRichText(Size, const Value& text, NewRichTextOptions = {});

}  // namespace qvdisplay
}  // namespace qv
