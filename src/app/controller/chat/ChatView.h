// The messages of one channel, the newest at the end. However many there are, only the last ones are laid out at
// first; older ones follow as the reader scrolls back to them.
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
    std::size_t shown() const { return heights_.size(); }
    const Value message(std::size_t row) const { return messages_.at(first_ + row); }
    void measure(std::size_t from);
    void showOlder();

    ChatCallback callback_;
    Value messages_ = Value::list();
    std::size_t first_ = 0;       // of the messages that are laid out
    std::vector<float> heights_;  // of those
    List* list_;
    Weak<Node> log_;
};

}  // namespace qv
