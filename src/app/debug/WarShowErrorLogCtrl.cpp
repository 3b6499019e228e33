#include "app/debug/WarShowErrorLogCtrl.h"

#include <algorithm>
#include <filesystem>

#include "base/WholeFile.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

// Logs grow for months; their end is what matters.
std::string lastLines(std::string text) {
    constexpr std::size_t kShown = 64 * 1024;
    if (text.size() <= kShown) return text;
    text.erase(0, text.size() - kShown);
    return text.erase(0, text.find('\n') + 1);
}

}  // namespace

WarShowErrorLogCtrl::WarShowErrorLogCtrl(std::string file)
    : PopCtrl("WarShowErrorLogCtrl", {.size = {Stage::get().view().w - 100, Stage::get().view().h - 80}}),
      file_(std::move(file)) {
    createView();
}

void WarShowErrorLogCtrl::createView() {
    if (Node* before = child("window")) before->remove();
    const Window window = setBackGroundType(1, {});
    const Size room = window.content->size(), view{room.w - 30, room.h - 20};
    const auto log = readWholeFile(std::filesystem::path(Files::get().writable()) / file_);

    auto text = std::make_unique<Label>(
        lastLines(log.value_or("no error")),
        TextStyle{.size = gameSys::fontSize24, .colour = gameSys::WhiteColor, .box = {view.w, 0}});
    const Size whole{view.w, std::max(view.h, text->size().h)};
    text->setAnchor({0, 1});
    text->setPosition({0, whole.h});
    auto* scroll = window.content->add<ScrollView>(view);
    scroll->setPosition({15, 10});
    scroll->inner().adopt(std::move(text));
    scroll->setInnerSize(whole, true);

    const auto clear = [this] {
        if (Files::get().erase(file_)) createView();
    };
    window.content->add<qvButton>(
        Vec2{room.w - 100, room.h - 50}, ButtonOptions{.text = "clear", .clickCallback = clear});
}

}  // namespace qv
