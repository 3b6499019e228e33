#include "app/controller/chat/screens.h"

#include "app/controller/chat/ChatCtrl.h"
#include "app/navigation/Screens.h"
#include "app/server/ReplyTables.h"

namespace qv {

void registerChatScreens() {
    takeReplyField("chat_room", ChatUtil::setPaneData);
    addScreen("ChatCtrl", [](const Value& setUp) { return std::make_unique<ChatCtrl>(setUp); });
}

}  // namespace qv
