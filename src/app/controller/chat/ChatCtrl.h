// The chat that lies over every page: a bubble to open it, comments that fly by, and the open chat itself. What others
// say comes over the long connection.
#pragma once

#include <cstdint>
#include <string>

#include "app/controller/chat/ChatUtil.h"
#include "app/navigation/BaseCtrl.h"

namespace qv {

class ChatPage;
class ChatPaoPao;
class DanmuView;

class ChatCtrl : public BaseCtrl {
public:
    explicit ChatCtrl(const Value& setUp);  // what the page gives in getDanmuData()

    void openChatPage();
    void closePage();
    void showMsgArray(const Value& messages);  // as comments

private:
    void chatEventCallback(int event, const Value& value);
    void chooseChannel(const Value& channel);
    void loadStageComments(const Value& stage);
    void sendMsgWithText(const std::string& text);
    void received(const Value& message);
    void insert(Value message);  // the player's own, to the open channel
    bool isChosen(const Value& channel) const;
    Value stageOf(const Value& channel) const;
    Value channelsNow() const;  // a guild is joined and left
    void guildChanged();
    void catchUp();
    void load(const Value& channel);

    Value channels_, chosen_;
    std::int64_t guild_;
    bool wasConnected_;
    bool forStage_;
    Value messages_ = Value::list();  // of the chosen channel
    int colour_ = ChatUtil::kDefaultColour;
    ChatPaoPao* paopao_;
    DanmuView* danmu_;
    Weak<ChatPage> page_;
};

}  // namespace qv
