// The messages of one channel, the newest at the end.
#pragma once

#include <vector>

#include "app/controller/chat/ChatUtil.h"
#include "engine/Node.h"

namespace qv {

class List;

class ChatView : public Node {
public:
    ChatView(Size, ChatCallback);

    void setMessageData(const Value& messages);  // from the newest on
    void added();                                // to the same list: who reads older ones keeps his place
    void setSocketLogData(const Value& lines);

private:
    void measure();

    ChatCallback callback_;
    Value messages_ = Value::list();
    std::vector<float> heights_;  // of their rows
    List* list_;
    Weak<Node> log_;
};

}  // namespace qv
