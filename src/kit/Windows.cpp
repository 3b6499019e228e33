#include "kit/Windows.h"

#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/qvTab.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Colour kTitle{255, 233, 172};

// A long title becomes smaller rather than run over its plate.
void fitTitle(QVRichText& title) {
    constexpr float kEnds = 60;  // of the plate, where its ornaments are
    fit(title, title.parent()->size().w - kEnds);
}

// No window is higher than the screen.
void fitScreen(Node& window) {
    constexpr float kAround = 50;  // for a title and a close button that reach over its edge
    const float room = Stage::get().view().h - kAround;
    if (room < window.size().h) window.setScale(room / window.size().h);
}

// The plate over the upper edge, hung by its top middle.
QVRichText* addTitle(Node& window, std::string_view plate, Vec2 top, const std::string& text) {
    constexpr float kSize = 28;
    Sprite* back = place<Sprite>(window, top, kByTop, plate);
    QVRichText* title = place(
        *back,
        qvdisplay::newRichText(
            {}, text, {.size = kSize, .color = kTitle, .font = std::string(gameSys::fontName_FZHuPo)}),
        {back->size().w / 2, back->size().h / 2 + 2});
    fitTitle(*title);
    return title;
}

qvButton* addClose(Node& window, Vec2 middle, Callback<qvButton&> click) {
    qvButton* close = window.add<qvButton>(
        middle, ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = std::move(click)});
    close->setZ(100);
    return close;
}

}  // namespace

QVRichText* addPageTitle(Node& page, const std::string& text) {
    constexpr float kUnderEdge = 25;
    return addTitle(page, "home/title_bg_1.png", {page.size().w / 2, page.size().h - kUnderEdge}, text);
}

void Window::updateTitle(std::string_view text) const {
    if (!title) return;
    title->setString(std::string(text));
    fitTitle(*title);
}

Window createWindow1(Node& parent, Size size, WindowOptions options) {
    constexpr float kTitleBand = 23;
    Window made;
    Node* window = made.window = parent.add<Node>();
    window->setSize({size.w, size.h + (options.title.empty() ? 0 : kTitleBand)});
    made.content = window->add(qvdisplay::createWindowPaper(size));
    made.content->setPosition({size.w / 2, size.h / 2});
    window->add(qvdisplay::createWindowFrame(1, size))->setPosition({size.w / 2, size.h / 2});
    if (!options.title.empty())
        made.title = addTitle(*window, "home/title_bg_1.png", {size.w / 2, window->size().h - 5}, options.title);
    if (options.callback)
        made.close = addClose(*window, {size.w - 10, size.h - 10}, [window, callback = options.callback] {
            window->remove();
            callback();
        });
    fitScreen(*window);
    return made;
}

Window createWindow2(Node& parent, Size size, WindowOptions options) {
    const Size whole = options.board ? Size{size.w + 26, size.h + 60} : size;
    Window made;
    Node* window = made.window = parent.add<Node>();
    window->setSize(whole);
    if (options.board) window->add(qvdisplay::createScale9Back12(whole))->setPosition({whole.w / 2, whole.h / 2});

    const bool framed = options.inner == 1 || options.inner == 2;
    if (options.inner == 0)
        made.content = window->add(qvdisplay::createWindowPaper(size));
    else if (framed)
        made.content = window->add(qvdisplay::createWindowFrame(options.inner, size));
    else
        made.content = window->add<Node>();
    made.content->setSize(size);
    made.content->setAnchor({0.5f, 0});
    made.content->setPosition({whole.w / 2, options.inner == 0 ? 13.f : 0.f});
    if (framed) {
        made.background = window->add<Sprite>();
        made.background->setPosition({whole.w / 2, whole.h / 2});
        made.background->setZ(-1);
    }

    if (!options.title.empty())
        made.title = addTitle(
            *window, options.greenTitle ? "home/title_bg_2.png" : "home/title_bg_1.png", {whole.w / 2, whole.h + 15},
            options.title);
    if (options.callback)
        made.close = addClose(*window, {whole.w - 30, whole.h - 20}, [callback = options.callback] { callback(); });
    if (!options.tabs.textArray.empty()) {
        made.tabs = window->add<qvTab>(TabOptions{
            .textArray = std::move(options.tabs.textArray),
            .callback = std::move(options.tabs.callback),
            .spaceY = options.tabs.spaceY,
            .size = options.tabs.size,
            .scroll = options.tabs.scroll,
            .defaultIndex = options.tabs.defaultTag,
            .normalPath = "home/btn_bb_0_1.png",
            .selectPath = "home/btn_bb_1.png"});
        made.tabs->setAnchor({0, 1});
        made.tabs->setPosition({whole.w - 18, whole.h - options.tabs.offY});
    }
    fitScreen(*window);
    return made;
}

}  // namespace qv
