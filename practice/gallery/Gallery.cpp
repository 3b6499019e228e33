#include "practice/gallery/Gallery.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <iterator>

#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Pictures.h"
#include "kit/Windows.h"
#include "kit/qvTab.h"
#include "kit/text/Labels.h"
#include "kit/text/QVRichText.h"

namespace qv::gallery {

namespace {

std::vector<const Page*>& all() {
    static std::vector<const Page*> pages;
    return pages;
}

constexpr Size kContent{900, 500};

}  // namespace

Page::Page(int place, std::string name, std::function<void(Board&)> build)
    : place(place), name(std::move(name)), build(std::move(build)) {
    all().push_back(this);
}

std::vector<const Page*> pages() {
    std::vector<const Page*> sorted = all();
    std::ranges::sort(sorted, {}, &Page::place);
    return sorted;
}

void Board::head(Vec2 at, const std::string& text, float width) {
    put(at, qvdisplay::newLabel2(text, 20, {231, 198, 127}));
    Node* line = put({at.x, at.y + 27}, std::make_unique<Sprite>("home/line0-6.png"));
    line->setScale(width / line->size().w, 1);
}

void Board::note(Vec2 at, const std::string& text) { put(at, qvdisplay::newLabel2(text, 15, {174, 190, 204})); }

void Board::sign(Node& part, const std::type_info& type) {
    const std::unique_ptr<char, void (*)(void*)> readable(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    std::string name = readable ? readable.get() : "";
    if (!name.starts_with("qv::") || name.find("gallery") != name.npos) return;
    name.erase(0, 4);
    constexpr std::string_view kPlain[] = {"Node", "Sprite", "Scale9", "Label", "Clip"};
    if (std::ranges::find(kPlain, name) != std::end(kPlain) || !named_->insert(name).second) return;
    const bool clips = dynamic_cast<ScrollView*>(&part) != nullptr;
    Label* label = part.add(qvdisplay::newLabel2(name, {.size = 11, .color = {150, 178, 200}, .outline = 1}));
    label->setAnchor({0, clips ? 1.0f : 0.0f});
    label->setPosition({0, part.size().h});
    label->setZ(1e6f);
}

Board Board::panel(Vec2 at, Size size, const std::string& head) {
    Node* panel = put(at, qvdisplay::createScale9Back2(size));
    Board board(*panel);
    board.named_ = named_;
    if (!head.empty()) board.head({14, 10}, head, size.w - 28);
    return board;
}

Gallery::Gallery(std::function<void()> close) : QVScene("Gallery") {
    const Size view = Stage::get().view();
    setSize(view);
    add(qvdisplay::createFullScreenBitmapByName("welcome/login_bg.png"));
    ColourBox* dark = add<ColourBox>(Colour{6, 9, 14, 158}, view);
    dark->setAnchor({0, 0});

    WindowTabs tabs{
        .callback = [this](int tab) { show(*pages()[static_cast<std::size_t>(tab) - 1]); },
        .size = {140, 460},
        .scroll = true,
        .offY = 70,
        .spaceY = 4};
    for (const Page* page : pages()) tabs.textArray.push_back(page->name);
    const Window window = createWindow2(
        *this, kContent,
        {.title = " ",
         .callback =
             [close = std::move(close)] {
                 if (close) close();
             },
         .tabs = std::move(tabs)});
    constexpr float kTabs = 120;  // stand out on the right
    content_ = window.content;
    title_ = window.title;
    tabs_ = window.tabs;
    const Rect box = window.window->box();
    window.window->setPosition({(view.w - box.w - kTabs) / 2, (view.h - box.h) / 2 - 8});
}

void Gallery::turnTo(int page) { tabs_->setSelectTabIndex(page + 1); }

void Gallery::show(const Page& page) {
    title_->setString(page.name);
    content_->removeChildren();
    Node* node = content_->add<Node>();
    node->setSize(content_->size());
    Board board(*node);
    page.build(board);
}

Value sample(std::string_view name) {
    static const Value samples = [] {
        std::ifstream file(GALLERY_SAMPLES);
        const std::string text{std::istreambuf_iterator<char>(file), {}};
        std::string error;
        const auto read = Value::parse(text, &error);
        if (!read) std::fprintf(stderr, "%s: %s\n", GALLERY_SAMPLES, error.c_str());
        return read.value_or(Value());
    }();
    return samples[name];
}

}  // namespace qv::gallery
