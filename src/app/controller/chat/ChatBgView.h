// The open chat: over pages with its channels and their messages, over battles as a small panel to write in.
#pragma once

#include "app/controller/chat/ChatUtil.h"
#include "engine/Node.h"

namespace qv {

class ChatBottomView;
class ChatView;

class ChatPage : public Node {
public:
    virtual ChatView* messages() const { return nullptr; }  // null: it shows none
    virtual void showLog(const Value& /*lines*/) {}         // in place of messages, without a field to write in
    virtual void showInput() {}
    virtual void showChannels(const Value& /*channels*/) {}
    void sent(const std::string& text);

protected:
    ChatBottomView* bottom_ = nullptr;
};

class ChatBgView : public ChatPage {
public:
    ChatBgView(Size, ChatCallback, const Value& channels, int colour);

    ChatView* messages() const override { return view_; }
    void showLog(const Value& lines) override;
    void showInput() override;
    void showChannels(const Value& channels) override;

private:
    ChatCallback callback_;
    ChatView* view_;
    Node* channels_ = nullptr;
};

class ChatViewGK : public ChatPage {
public:
    ChatViewGK(Size, ChatCallback, const Value& channels, int colour);
};

}  // namespace qv
