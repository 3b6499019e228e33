// A clock sign and a time beside it. Its owner says when the time has changed.
#pragma once

#include "constant/gameSys.h"
#include "engine/Node.h"
#include "kit/text/Formats.h"

namespace qv {

class Label;
class Sprite;

class TimeNode : public Node {
public:
    explicit TimeNode(const Value& seconds, float gap = 0);  // absent seconds: the sign alone

    enum class Form { Days, Hours };  // 1d 01:00:00 or 25:00:00
    void updateLabelTime(const Value& seconds, Form = Form::Days);
    void setTimeTextColor(Colour = gameSys::WhiteColor);

private:
    void fit();

    Sprite* icon_;
    Label* label_;
    float gap_;
};

}  // namespace qv
