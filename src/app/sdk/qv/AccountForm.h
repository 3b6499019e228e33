// A sheet in the middle of the screen with lines to fill in and buttons; the forms of the account platform.
#pragma once

#include <string>

#include "engine/EditBox.h"
#include "kit/Callback.h"

namespace qv {

class qvButton;
struct ButtonOptions;

ButtonOptions accountButton(std::string_view picture, std::string_view text, Size);  // another picture when pressed

class AccountForm : public Node {
public:
    static constexpr Size kSize{500, 400};
    static constexpr float kLineWidth = 450;

    AccountForm(std::string_view back, Rect middle);  // a picture that stretches

    EditBox* addLine(float belowTop, std::string_view icon, EditBoxOptions);
    qvButton* addButton(
        Vec2 middle, float width, std::string_view picture, std::string_view text, Callback<qvButton&> clicked);
    qvButton* addPicture(Vec2 middle, std::string_view picture, float scale, Callback<qvButton&> clicked);
};

}  // namespace qv
