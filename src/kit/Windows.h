// The two kinds of windows on which all pop-ups are built. `content` is where a screen puts its parts: as large as was
// asked for, the window around it being larger. What is too high for the screen is shown smaller as a whole.
//     const auto close = [this] { closeSelf(); };
//     const Window window = createWindow2(*this, {800, 500}, {.title = I18N("背 包"), .callback = close});
//     window.content->add<List>(…);
#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class QVRichText;
class Sprite;
class qvButton;
class qvTab;

struct WindowTabs {
    std::vector<std::string> textArray{};  // without any there are no tabs
    Callback<int, bool> callback{};        // the tab, counted from 1, and whether it is the first selection
    int defaultTag = 1;
    Size size{};
    bool scroll = false;
    float offY = 55, spaceY = 24;  // from the window's top, between tabs
};

struct WindowOptions {
    std::string title{};    // with mark-up, see Markup.h
    Callback<> callback{};  // of the close button; without one there is no close button
    // Window 2 only
    WindowTabs tabs{};
    bool board = true;  // the outer board
    int inner = 0;      // back of the content: 0 paper, 1 and 2 thin frames, other values none
    bool greenTitle = false;
};

struct Window {
    Node* window = nullptr;  // anchored at its lower left corner
    Node* content = nullptr;
    qvButton* close = nullptr;
    QVRichText* title = nullptr;
    qvTab* tabs = nullptr;
    Sprite* background = nullptr;  // empty, behind everything: for tabs with pictures of their own; thin frames only

    void updateTitle(std::string_view) const;
};

QVRichText* addPageTitle(Node& page, const std::string& text);  // of a full page, in the face of a window's

Window createWindow1(Node& parent, Size, WindowOptions = {});  // closing removes it before the callback runs
Window createWindow2(Node& parent, Size, WindowOptions = {});  // closing only calls

}  // namespace qv
