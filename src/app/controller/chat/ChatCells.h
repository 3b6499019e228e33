// A message in the chat's list: what somebody says, in a bubble beside his portrait, or a notice across the row.
#pragma once

#include "app/controller/chat/ChatUtil.h"
#include "engine/Node.h"

namespace qv {

class ChatBaseCell : public Node {
public:
    // `scrolls`: the list, outside of which portraits are not touched.
    static std::unique_ptr<ChatBaseCell> create(const Value& message, Size row, Node& scrolls, ChatCallback);
    static float cellHeight(const Value& message, float width);

protected:
    ChatBaseCell(const Value& message, Size row);
    std::unique_ptr<Node> timeLabel() const;
    void addIcon(Node& bubble) const;

    Value message_;
};

class ChatCell : public ChatBaseCell {
public:
    ChatCell(const Value& message, Size row, Node& scrolls, ChatCallback);

private:
    void addFace(Node& scrolls, ChatCallback);

    bool isSelf_;
};

class ChatSysCell : public ChatBaseCell {
public:
    ChatSysCell(const Value& message, Size row);
};

}  // namespace qv
