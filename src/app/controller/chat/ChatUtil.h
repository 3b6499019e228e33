// What the chat's parts agree on: channels, kinds of messages, the marks that players type, and what they set.
#pragma once

#include <string>

#include "base/Value.h"
#include "kit/Callback.h"
#include "kit/text/RichTexts.h"

namespace qv {

// What the chat's views tell their controller.
enum ChatEvent {
    kChatChannel = 1,  // with the channel's entry
    kChatColour = 2,   // with its number
    kChatSend = 3,     // with the text
    kChatFace = 66,    // with the portrait's record
    kChatClose = 99,
};
using ChatCallback = Callback<int, const Value&>;

namespace ChatUtil {

inline constexpr int CHAT_CHANNEL_WORLD = 1, CHAT_CHANNEL_GUILD = 7;
inline constexpr int CHAT_CHANNEL_SOCKET = 99;  // what comes over the long connection, for developers
inline constexpr int CHAT_CHANNEL_FIGHT = 345;  // no channel: the one switch for what is said about stages

inline constexpr int CHAT_TYPE_SYS_GUILD = 8, CHAT_TYPE_SYS = 9;
inline constexpr int CHAT_TYPE_REPORT = 20, CHAT_TYPE_WORLD_LOC = 21, CHAT_TYPE_OTHER = 22, CHAT_TYPE_HELP = 23,
                     CHAT_TYPE_MASS = 24;

bool isStage(int channel);  // what is said about one stage

// Messages
std::string getMsgIcon(int type);  // empty: none
bool isSystem(const Value& message);
bool isSelf(const Value& message);
std::string senderName(const Value& message);

// The text as mark-up: places of the map become links, "#12" a picture. What a player typed does nothing else.
std::string messageConvert(const Value& message, const char* emojiSize = "32*32");
std::unique_ptr<QVRichText> createInfoLabel(const std::string& markup, float width = 400, Colour = kBlack);
// As much as one row holds, whatever line ends were typed.
std::unique_ptr<QVRichText> createLine(const std::string& markup, float width, qvdisplay::NewRichTextOptions);

// Among the last ones. What a push brings is known by itself, whoever hears it; a log that was asked for meanwhile may
// hold another copy.
bool isKnown(const Value& log, const Value& message);
void notePush(Value message);

// The newest messages of each channel, for those who have the chat closed
void addPaneData(const Value& message);
void setPaneData(const Value& messages);  // of one channel, in place of what was there

// Colours that a player gives his words
inline constexpr int kDefaultColour = 1;
std::string indexToHex(const Value& index);
Colour indexToColor(const Value& index);

// Settings of this device
struct Switch {
    const char* title = nullptr;  // none: nothing to switch
    int type = 0;
};
Switch danmuTypeData(int channel);
bool danmuIsclose(int type);
void setDanmuCloseState(int type, bool closed);
bool messageDanmuIsClose(int type);  // of a message
void setDefaultPanel(int channel);
int defaultPanel();
std::size_t defaultPanelIndex(const Value& channels);

}  // namespace ChatUtil
}  // namespace qv
