#include "app/controller/chat/ChatCtrl.h"

#include <utility>

#include "app/controller/chat/ChatBgView.h"
#include "app/controller/chat/ChatPaoPao.h"
#include "app/controller/chat/ChatView.h"
#include "app/controller/chat/DanmuView.h"
#include "app/navigation/PageCtrl.h"
#include "app/parts/PlayerInfo.h"
#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/player/TableNotes.h"
#include "app/server/AppSocket.h"
#include "constant/devSys.h"
#include "constant/eventSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/pushes.h"
#include "kit/Place.h"

namespace qv {

namespace {

constexpr int kBar = 2, kStagePanel = 2;
constexpr float kComments = 3, kOpenChat = 4;  // draw order
constexpr float kBattleBar = 80;               // names, blood and clock above a battle: comments fly below them
constexpr RequestOptions kQuiet{.isLoading = false, .silent = true};

std::string_view sendingTo(int channel) {
    if (channel == ChatUtil::CHAT_CHANNEL_GUILD) return serverApi::guildchat;
    if (channel == 2) return serverApi::wbbdanmu;
    return ChatUtil::isStage(channel) ? serverApi::fightdanmu : serverApi::roomworldchat;
}

Value socketLog() {
    Value lines = Value::list();
    for (const std::string& line : devSys::getSocketDataArray()) lines.push(line);
    return lines;
}

}  // namespace

ChatCtrl::ChatCtrl(const Value& setUp)
    : BaseCtrl("ChatCtrl"),
      channels_(setUp["param"]),
      guild_(USER_DATA["gid"].whole()),
      wasConnected_(AppSocket::get().isLogined()),
      forStage_(setUp["chatStyle"].is(kStagePanel)) {
    const Value first = channels_.at(ChatUtil::defaultPanelIndex(channels_));
    paopao_ = add<ChatPaoPao>(
        size(), setUp["paopaoStyle"].is(kBar), first["chat_type"].integer(), [this] { openChatPage(); });
    danmu_ = add<DanmuView>(Size{size().w, size().h - (forStage_ ? kBattleBar : 0)});
    danmu_->setZ(kComments);
    for (const int type :
         {serverApi::socket_wordlobby_back, serverApi::socket_ghmessagechat_back,
          serverApi::socket_sysmessgaechat_back})
        onPush(type, [this](const Value& body) { received(body["data"]); });
    onPush(serverApi::socket_login_back, [this](const Value&) {
        if (std::exchange(wasConnected_, true)) catchUp();
    });
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) {
        if (const std::int64_t guild = USER_DATA["gid"].whole(); std::exchange(guild_, guild) != guild) guildChanged();
    });
    scope().on(eventSys::CLOSE_CHAT_PAGE, [this](const Value&) { closePage(); });
    if (setUp["comments"].present()) loadStageComments(setUp["comments"]);
}

void ChatCtrl::openChatPage() {
    if (page_) return;
    channels_ = channelsNow();
    paopao_->setVisible(false);
    const ChatCallback callback = [this](int event, const Value& value) { chatEventCallback(event, value); };
    if (forStage_) {
        chosen_ = channels_.at(0);
        page_ = place<ChatViewGK>(*this, {size().w / 2, size().h / 2}, kByMiddle, size(), callback, channels_, colour_);
        return page_.get()->setZ(kOpenChat);
    }
    constexpr float kBeside = 300;
    const Size room{size().w - kBeside, size().h};
    page_ = place<ChatBgView>(*this, {room.w / 2 - 2, room.h / 2}, kByMiddle, room, callback, channels_, colour_);
    page_.get()->setZ(kOpenChat);
    chooseChannel(channels_.at(ChatUtil::defaultPanelIndex(channels_)));
}

void ChatCtrl::closePage() {
    if (page_) page_.get()->remove();
    chosen_ = {};
    paopao_->setVisible(true);
    paopao_->updateMessage();
}

void ChatCtrl::chatEventCallback(int event, const Value& value) {
    switch (event) {
        case kChatChannel:
            return chooseChannel(value);
        case kChatColour:
            colour_ = value.integer();
            break;
        case kChatSend:
            return sendMsgWithText(value.text());
        case kChatFace:
            return showPlayerInfo(*this, value["uid"]);
        default:
            closePage();
    }
}

// Channels -----------------------------------------------------------------------------------------------------------

Value ChatCtrl::channelsNow() const {
    const auto* page = dynamic_cast<const PageCtrl*>(parent());
    return page ? page->getDanmuData()["param"] : channels_;
}

// What the old guild has said is no business of the new one, nor of a lord without any.
void ChatCtrl::guildChanged() {
    if (forStage_) return;
    tables::keepMessages(std::to_string(ChatUtil::CHAT_CHANNEL_GUILD), {});
    channels_ = channelsNow();
    paopao_->setPaoPaoChannel(channels_.at(ChatUtil::defaultPanelIndex(channels_))["chat_type"].integer());
    paopao_->updateMessage();
    if (!page_) return;
    page_.get()->showChannels(channels_);  // what he is writing stays
    chosen_ = {};
    chooseChannel(channels_.at(ChatUtil::defaultPanelIndex(channels_)));
}

// While there was no line nobody could be heard.
void ChatCtrl::catchUp() {
    if (forStage_ || !shown()) return;
    const Value first = channels_.at(ChatUtil::defaultPanelIndex(channels_));
    load(page_ ? chosen_ : first);
}

bool ChatCtrl::isChosen(const Value& channel) const { return channel["chat_type"].same(chosen_["chat_type"]); }

Value ChatCtrl::stageOf(const Value& channel) const {
    return ChatUtil::isStage(channel["chat_type"].integer()) ? channel["stage_id"] : Value();
}

void ChatCtrl::chooseChannel(const Value& channel) {
    const int type = channel["chat_type"].integer();
    const bool again = isChosen(channel);  // what it shows stays until the answer is there
    chosen_ = channel;
    if (!again) messages_ = Value::list();
    ChatUtil::setDefaultPanel(type);
    paopao_->setPaoPaoChannel(type);
    if (!page_) return;
    if (type == ChatUtil::CHAT_CHANNEL_SOCKET) return page_.get()->showLog(socketLog());
    page_.get()->showInput();
    if (!again) page_.get()->messages()->setMessageData(messages_);
    load(channel);
}

void ChatCtrl::load(const Value& channel) {
    const int type = channel["chat_type"].integer();
    if (type == ChatUtil::CHAT_CHANNEL_SOCKET) return;
    Value parm{{"chat_type", type}};
    parm.set("subtype", stageOf(channel));
    ask(serverApi::roomlog, parm, [this, channel, known = messages_.size()](const Value& data) {
        Value log = data["msg_log"], newest = Value::list();
        if (!log.present()) log = Value::list();
        const bool isShown = isChosen(channel) && page_;
        for (std::size_t i = known; isShown && i < messages_.size(); ++i)  // said since the question
            if (!ChatUtil::isKnown(log, messages_.at(i))) log.push(messages_.at(i));
        for (std::size_t i = log.size() - std::min<std::size_t>(2, log.size()); i < log.size(); ++i)
            newest.push(log.at(i));
        ChatUtil::setPaneData(newest);
        paopao_->updateMessage();
        if (!isShown) return;
        messages_ = log;
        page_.get()->messages()->setMessageData(messages_);
    });
}

// Words --------------------------------------------------------------------------------------------------------------

void ChatCtrl::sendMsgWithText(const std::string& text) {
    if (text.empty()) return;
    const int type = chosen_["chat_type"].integer();
    Value parm{{"msg", text}, {"color", colour_}, {"uid", USER_DATA["uid"]}};
    if (ChatUtil::isStage(type)) parm.merge(Value{{"stage_id", chosen_["stage_id"]}, {"type", type}});
    act(sendingTo(type), parm, [this, text, channel = chosen_](const Value& said) {
        const bool isMessage = said["msg"].present();
        if (page_) page_.get()->sent(text);
        if (isMessage) danmu_->showMsgWithText(said);
        ChatView* view = page_ ? page_.get()->messages() : nullptr;
        if (!view || !isMessage || !isChosen(channel)) return;
        insert(said);
    });
}

// An answer to the player's words may be here before them: the time puts them in order.
void ChatCtrl::insert(Value message) {
    if (!message["add_time"].present()) message.set("add_time", qvdisplay::serverTime());
    if (ChatUtil::isKnown(messages_, message)) return;  // a log that was asked for meanwhile has brought it already
    const double moment = message["add_time"].num();
    Value later = Value::list();
    std::size_t place = messages_.size();
    while (place > 0 && messages_.at(place - 1)["add_time"].num() > moment) --place;
    while (messages_.size() > place) {
        later.push(messages_.at(place));
        messages_.eraseAt(place);
    }
    messages_.push(message);
    for (const Value& other : later.rows()) messages_.push(other);
    page_.get()->messages()->setMessageData(messages_);
}

// What the player himself has said came with the answer already.
void ChatCtrl::received(const Value& message) {
    ChatUtil::notePush(message);
    ChatUtil::addPaneData(message);
    paopao_->updateMessage();
    if (message["user"]["face"]["uid"].sameText(USER_DATA["uid"])) return;
    if (shown()) danmu_->showMsgWithText(message);
    ChatView* view = page_ ? page_.get()->messages() : nullptr;
    if (!view || !message["big_type"].sameText(chosen_["chat_type"])) return;
    if (ChatUtil::isKnown(messages_, message)) return;
    messages_.push(message);
    view->added();
}

void ChatCtrl::showMsgArray(const Value& messages) {
    for (const Value& message : messages.rows()) danmu_->showMsgWithText(message);
}

// What others have said about the stage that is being fought.
void ChatCtrl::loadStageComments(const Value& stage) {
    if (ChatUtil::danmuIsclose(ChatUtil::CHAT_CHANNEL_FIGHT)) return;
    ask(
        serverApi::fightgetdanmu, stage, [this](const Value& data) { showMsgArray(data["danmu"]); }, {}, kQuiet);
}

}  // namespace qv
