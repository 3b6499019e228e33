#include "app/sdk/qv/AccountForm.h"

#include "base/TextTools.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

namespace qv {

ButtonOptions accountButton(std::string_view picture, std::string_view text, Size size) {
    return {
        .normalPath = std::string(picture),
        .selectPath = replaceAll(std::string(picture), ".png", "_0.png"),
        .isScale9 = true,
        .scale9Rect = {20, 20, 180, 14},
        .scale9Size = size,
        .text = std::string(text)};
}

AccountForm::AccountForm(std::string_view back, Rect middle) {
    const Size view = Stage::get().view();
    setSize(kSize);
    setAnchor({0.5f, 0.5f});
    setPosition({view.w / 2, view.h / 2});
    add<Scale9>(back, Rect{}, middle, kSize)->setPosition({kSize.w / 2, kSize.h / 2});
    auto* logo = add<Sprite>("cplogo.png");
    logo->setScale(0.75f);
    logo->setPosition({kSize.w / 2, kSize.h - 60});
}

EditBox* AccountForm::addLine(float belowTop, std::string_view icon, EditBoxOptions options) {
    constexpr float kAbove = 26;  // the middle of what stands on the line
    const float y = kSize.h - belowTop, left = (kSize.w - kLineWidth) / 2;
    auto* line = add<Sprite>("line.png");
    line->setSize({kLineWidth, 2});
    line->setPosition({kSize.w / 2, y});
    line->setOpacity(180);
    add<Sprite>(icon)->setPosition({left + 26, y + kAbove});
    options.hintColour = {112, 84, 52, 255};  // brown ink, readable on the paper
    auto* box = add<EditBox>(Size{300, 40}, std::move(options));
    box->setPosition({left + 60 + box->size().w / 2, y + kAbove});
    return box;
}

qvButton* AccountForm::addButton(
    Vec2 middle, float width, std::string_view picture, std::string_view text, Callback<qvButton&> clicked) {
    ButtonOptions options = accountButton(picture, text, {width, 50});
    options.clickCallback = std::move(clicked);
    return add<qvButton>(middle, std::move(options));
}

qvButton* AccountForm::addPicture(Vec2 middle, std::string_view picture, float scale, Callback<qvButton&> clicked) {
    return add<qvButton>(
        middle, ButtonOptions{.normalPath = std::string(picture), .scale = scale, .clickCallback = std::move(clicked)});
}

}  // namespace qv
