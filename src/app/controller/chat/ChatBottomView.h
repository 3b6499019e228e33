// Where a player writes: a field, and buttons for emoji, sending, colour and settings. The full chat and the small one
// over battles arrange them differently.
#pragma once

#include "app/controller/chat/ChatUtil.h"
#include "engine/Node.h"

namespace qv {

class TextField;

struct ChatBarLook {
    Size field{450, 45};
    Vec2 fieldAt{233, 45}, emoji{514, 45}, send{614, 45}, colour{700, 45}, settings{776, 45};
    float emojiScale = 1;
    bool showsWhite = true;  // else only a colour that was chosen
};

class ChatBottomView : public Node {
public:
    // Its panels open at the foot of `page`.
    ChatBottomView(Size, ChatBarLook, Node& page, Value channels, ChatCallback, int colour);

    void setChannels(Value channels) { channels_ = std::move(channels); }
    void sent(const std::string& text);  // the field is empty again, unless something else was typed meanwhile

private:
    std::string words() const;  // what is written, without blanks around it
    void open(std::unique_ptr<Node> panel);
    void addEmoji(int number);
    void setFontColor(int number);
    void send();

    Node& page_;
    Value channels_;
    ChatCallback callback_;
    TextField* field_;
    Node *colourButton_, *strip_ = nullptr;
    Weak<Node> panel_;
};

}  // namespace qv
