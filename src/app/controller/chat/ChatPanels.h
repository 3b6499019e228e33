// What a player opens while he writes: emoji, colours, and which comments may fly over his screen. Each panel lies at
// the foot of its parent, takes every touch, and goes once something was chosen.
#pragma once

#include "app/controller/chat/ChatUtil.h"
#include "engine/Node.h"

namespace qv {

class ScrollView;

class ChatInputBase : public Node {
public:
    explicit ChatInputBase(float width);

protected:
    Node* content_;
};

class EmojiView : public ChatInputBase {
public:
    EmojiView(float width, Callback<int> chosen);

private:
    void addPage(int page);
    void settle();

    Callback<int> chosen_;
    ScrollView* pages_;
};

class ChatColorView : public ChatInputBase {
public:
    ChatColorView(float width, Callback<int> chosen);
};

class ChatSettingView : public ChatInputBase {
public:
    ChatSettingView(float width, const Value& channels);
};

}  // namespace qv
