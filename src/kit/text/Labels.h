// The game's labels: outlined ones almost everywhere, digits cut from pictures, and numbers that run up.
//     auto* name = panel->add(qvdisplay::newLabel2(hero["name"], 18));
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/Value.h"
#include "constant/gameSys.h"
#include "engine/DigitLabel.h"
#include "engine/Label.h"

namespace qv::qvdisplay {

struct LabelOptions {
    float size = gameSys::fontSize24;
    std::string name{gameSys::fontName_Hei};  // of the font
    Colour color = gameSys::WhiteColor;
    float outline = 2;  // of newLabel2 only, as all that follows
    Colour outlineColor = kBlack;
    std::optional<float> kern{};  // else large texts stand closer
};

// Absent texts are empty, numbers and switches are written out.
std::unique_ptr<Label> newLabel(const Value& text, const LabelOptions& = {});
std::unique_ptr<Label> newLabel(const Value& text, float size, Colour = gameSys::WhiteColor);
std::unique_ptr<Label> newLabel2(const Value& text, const LabelOptions& = {});  // outlined
std::unique_ptr<Label> newLabel2(const Value& text, float size, Colour = gameSys::WhiteColor);
std::string cutToFit(std::string_view text, const TextStyle&, float width);  // "…" where something was left out

std::unique_ptr<Label> createNicknameLabel(int grade, const Value& text, float size);   // see nickNameColor
std::unique_ptr<Label> createArenaAwardLabel(int kind, const Value& text, float size);  // see arenaFontColor

std::unique_ptr<DigitLabel> newLabelAtals(const Value& text, std::string_view picture, Size cell, char first = '0');
std::unique_ptr<DigitLabel> createLvLabelAtals(const Value& level);

void labelJumpAction(Label&, double from, double to, double seconds = 0.8);  // counts to the number

}  // namespace qv::qvdisplay
