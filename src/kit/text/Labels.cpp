#include "kit/text/Labels.h"

#include <algorithm>
#include <cmath>

#include "kit/text/Colours.h"

namespace qv::qvdisplay {

namespace {

float labelKerning(const LabelOptions& options) {
    if (options.name == gameSys::fontName_FZHuPo) return 0;
    if (options.kern) return *options.kern;
    if (options.size <= gameSys::fontSize18) return 0;
    return options.size <= gameSys::fontSize24 ? -1 : -2;
}

}  // namespace

std::unique_ptr<Label> newLabel(const Value& text, const LabelOptions& options) {
    return std::make_unique<Label>(
        text.text(), TextStyle{.size = options.size, .colour = options.color, .font = options.name});
}

std::unique_ptr<Label> newLabel(const Value& text, float size, Colour colour) {
    return newLabel(text, {.size = size, .color = colour});
}

std::unique_ptr<Label> newLabel2(const Value& text, const LabelOptions& options) {
    return std::make_unique<Label>(
        text.text(), TextStyle{
                         .size = options.size,
                         .colour = options.color,
                         .font = options.name,
                         .outline = options.outline,
                         .outlineColour = options.outlineColor,
                         .kerning = labelKerning(options)});
}

std::unique_ptr<Label> newLabel2(const Value& text, float size, Colour colour) {
    return newLabel2(text, {.size = size, .color = colour});
}

std::string cutToFit(std::string_view text, const TextStyle& style, float width) {
    if (textSize(text, style).w <= width) return std::string(text);
    const std::string_view more = "…";
    return std::string(text.substr(0, fitText(text, style, width - textSize(more, style).w).bytes)).append(more);
}

std::unique_ptr<Label> createNicknameLabel(int grade, const Value& text, float size) {
    return newLabel2(text, size, nickNameColor(grade));
}

std::unique_ptr<Label> createArenaAwardLabel(int kind, const Value& text, float size) {
    return newLabel2(text, size, arenaFontColor(kind));
}

std::unique_ptr<DigitLabel> newLabelAtals(const Value& text, std::string_view picture, Size cell, char first) {
    return std::make_unique<DigitLabel>(text.text(), picture, cell, first);
}

std::unique_ptr<DigitLabel> createLvLabelAtals(const Value& level) {
    return newLabelAtals(level, "icon/numlevel_0.png", {14, 18});
}

void labelJumpAction(Label& label, double from, double to, double seconds) {
    constexpr const char* kCounter = "counter";  // one at a time: a former one would go on to its own number
    if (Node* former = label.child(kCounter)) former->remove();
    constexpr double kTick = 0.05;
    const double ticks = std::ceil(seconds / kTick);
    if (ticks <= 0) return label.setText(numberText(to));
    auto* counter = label.add<Node>();
    counter->setName(kCounter);
    counter->run(
        seq(tween(
                ticks * kTick,
                [=, &label](Node&, float progress) {
                    constexpr double kRounding = 1e-4;
                    const double tick = std::min(std::floor(progress * ticks + kRounding) + 1, ticks);
                    label.setText(numberText(from + std::floor(tick / ticks * (to - from))));
                }),
            removeSelf()));
}

}  // namespace qv::qvdisplay
