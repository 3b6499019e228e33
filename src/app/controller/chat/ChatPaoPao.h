// What is there while the chat is closed: on most pages a button that can be moved along the left edge, on the main
// ones a bar with the newest messages of a channel. Both open the chat.
#pragma once

#include "app/controller/chat/ChatUtil.h"
#include "engine/Node.h"

namespace qv {

class ChatPaoPao : public Node {
public:
    ChatPaoPao(Size, bool isBar, int channel, Callback<> open);

    void setPaoPaoChannel(int channel);
    void updateMessage();

private:
    void addBar();
    void addButton();
    void dropped(const Touch&);
    std::unique_ptr<Node> line(const Value& message) const;

    Callback<> open_;
    int channel_;
    Node *bar_ = nullptr, *content_ = nullptr, *button_ = nullptr;
};

}  // namespace qv
