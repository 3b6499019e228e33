#include "app/controller/chat/ChatUtil.h"

#include <algorithm>
#include <array>

#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "app/player/qvDataManager.h"
#include "base/TextTools.h"
#include "constant/gameSys.h"
#include "kit/text/Colours.h"
#include "kit/text/Markup.h"

namespace qv::ChatUtil {

namespace {

constexpr std::size_t kOnPane = 2;
constexpr int kEmoji = 64;
constexpr std::string_view kPushed = "pushed";  // a note on messages
constexpr std::string_view kPanelKey = "CHAT_DEFAULT_TYPE", kCloseKey = "DANMU_CLOSESTATE_KEY";

constexpr std::array<const char*, 20> kColours{
    "#FFFFFF", "#FF0000", "#fd6662", "#A0FF23", "#27FFF2", "#52a228", "#2BCB41", "#5256F6", "#FFB578", "#FF1A94",
    "#ff00ce", "#ff4ddd", "#ff81e7", "#ffa9ef", "#ffd0f7", "#75005e", "#85006b", "#9c007e", "#af008d", "#d300aa"};

// The server's own words, with its own links; everything else was typed by somebody.
bool isWrittenByServer(int type) {
    return type == CHAT_TYPE_SYS_GUILD || type == CHAT_TYPE_SYS || (type >= CHAT_TYPE_REPORT && type <= CHAT_TYPE_MASS);
}

std::size_t digitsAt(std::string_view text, std::size_t from) {
    std::size_t end = from;
    while (end < text.size() && text[end] >= '0' && text[end] <= '9') ++end;
    return end - from;
}

std::string withoutZeros(std::string_view digits) {
    const std::size_t first = std::min(digits.find_first_not_of('0'), digits.size() - 1);
    return std::string(digits.substr(first));
}

// The place that begins here, as "120:45"; empty: none does.
struct Place {
    std::string_view x, y;
    explicit operator bool() const { return !y.empty(); }
    std::size_t length() const { return x.size() + 1 + y.size(); }
};
Place placeAt(std::string_view text, std::size_t from) {
    const std::size_t x = digitsAt(text, from), colon = from + x;
    if (x == 0 || colon >= text.size() || text[colon] != ':') return {};
    return {text.substr(from, x), text.substr(colon + 1, digitsAt(text, colon + 1))};
}

// From a bracket to the one that closes it; links hold records, with lists in them.
std::size_t tagLength(std::string_view text) {
    int open = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        open += text[i] == '[' ? 1 : text[i] == ']' ? -1 : 0;
        if (open == 0) return i + 1;
    }
    return text.size();
}

std::string convert(std::string_view text, const std::string& emojiSize) {
    const std::string colour = "[color=#00ffff]";
    std::string made;
    bool inLink = false, coloured = false;
    for (std::size_t i = 0; i < text.size();) {
        if (text[i] == '[') {
            const std::string_view tag = text.substr(i, tagLength(text.substr(i)));
            const bool begins = tag.starts_with("[do="), ends = tag.starts_with("[/do");
            if (begins || ends) inLink = begins;
            if (tag.starts_with("[color=") || tag.starts_with("[/color")) coloured = tag[1] == 'c';
            if (begins && !coloured) made += colour;  // black within its outline it could not be read
            made += tag;
            if (ends && !coloured) made += "[/color]";
            i += tag.size();
        } else if (const Place place = placeAt(text, i); place && !inLink) {
            const std::string_view shown = text.substr(i, place.length());
            made += colour + R"([do={"action":2,"url":99,"parm":{"x":)" + withoutZeros(place.x) + R"(,"y":)" +
                    withoutZeros(place.y) + R"(,"k":1}}])" + std::string(shown) + "[/do][/color]";
            i += shown.size();
        } else if (const std::size_t digits = digitsAt(text, i); digits > 0) {
            made += text.substr(i, digits);
            i += digits;
        } else if (text[i] == '#') {
            const std::size_t number = digitsAt(text, i + 1);
            const int emoji = number == 1 || number == 2 ? std::stoi(std::string(text.substr(i + 1, number))) : 0;
            if (emoji >= 1 && emoji <= kEmoji && !placeAt(text, i + 1)) {
                made += "[img=" + emojiSize + "]emoji/emoji_" + std::to_string(emoji) + ".png[/img]";
                i += 1 + number;
            } else {
                made += text[i++];
            }
        } else {
            made += text[i++];
        }
    }
    return made;
}

Value paneOf(const Value& message) { return tables::messagesOf(message["big_type"].text()); }

}  // namespace

bool isStage(int channel) { return channel >= 3 && channel <= 5; }

std::string getMsgIcon(int type) {
    constexpr std::array<std::pair<int, int>, 7> kIcons{
        {{CHAT_TYPE_SYS_GUILD, 5},
         {CHAT_TYPE_SYS, 5},
         {CHAT_TYPE_REPORT, 3},
         {CHAT_TYPE_WORLD_LOC, 4},
         {CHAT_TYPE_OTHER, 1},
         {CHAT_TYPE_HELP, 6},
         {CHAT_TYPE_MASS, 2}}};
    for (const auto& [kind, icon] : kIcons)
        if (kind == type) return "home/ico_mail_" + std::to_string(icon) + ".png";
    return {};
}

bool isSystem(const Value& message) {
    return message["type"].is(CHAT_TYPE_SYS_GUILD) || message["type"].is(CHAT_TYPE_SYS);
}

bool isSelf(const Value& message) {
    const Value user = message["user"], uid = user["uid"].present() ? user["uid"] : user["face"]["uid"];
    return uid.present() && uid.sameText(USER_DATA["uid"]);
}

std::string senderName(const Value& message) {
    const Value user = message["user"];
    return oneLine(user["nickname"].text(user["face"]["nickname"].text()));
}

std::string messageConvert(const Value& message, const char* emojiSize) {
    const std::string text = message["msg"].text();
    return convert(isWrittenByServer(message["type"].integer()) ? text : RichText::plain(text), emojiSize);
}

std::unique_ptr<QVRichText> createInfoLabel(const std::string& markup, float width, Colour colour) {
    return qvdisplay::newRichText(
        {width, 0}, markup,
        {.size = gameSys::fontSize18, .color = colour, .outline = 0, .doOutLine = 2, .underline = false});
}

std::unique_ptr<QVRichText> createLine(const std::string& markup, float width, qvdisplay::NewRichTextOptions options) {
    auto line = qvdisplay::newRichText({width, 0}, "", std::move(options));
    line->setVerticalAlignment(AlignY::Middle);
    line->setMaxRows(1);
    line->setString(oneLine(markup));
    return line;
}

bool isKnown(const Value& log, const Value& message) {
    constexpr std::size_t kLast = 20;
    for (std::size_t i = log.size() - std::min(kLast, log.size()); i < log.size(); ++i) {
        const Value known = log.at(i);
        if (known.same(message)) return true;
        if (!known[kPushed].present() && known["add_time"].sameText(message["add_time"]) &&
            known["uid"].sameText(message["uid"]) && known["msg"].sameText(message["msg"]))
            return true;
    }
    return false;
}

void notePush(Value message) { message.set(kPushed, 1); }

void addPaneData(const Value& message) {
    if (!message["big_type"].present()) return;
    Value pane = paneOf(message);
    if (isKnown(pane, message)) return;
    while (pane.size() >= kOnPane) pane.eraseAt(0);
    pane.push(message);
}

void setPaneData(const Value& messages) {
    if (const Value channel = messages.at(0)["big_type"]; channel.present())
        tables::keepMessages(channel.text(), messages);
}

std::string indexToHex(const Value& index) {
    const int number = index.integer();
    const bool known = number >= 1 && number <= static_cast<int>(kColours.size());
    return kColours.at(static_cast<std::size_t>(known ? number : kDefaultColour) - 1);
}

Colour indexToColor(const Value& index) { return qvdisplay::hexToRGB(indexToHex(index)); }

Switch danmuTypeData(int channel) {
    if (channel == CHAT_CHANNEL_WORLD) return {"屏蔽世界弹幕", CHAT_CHANNEL_WORLD};
    if (channel == CHAT_CHANNEL_GUILD) return {"屏蔽公会弹幕", CHAT_CHANNEL_GUILD};
    return isStage(channel) ? Switch{"屏蔽关卡弹幕", CHAT_CHANNEL_FIGHT} : Switch{};
}

bool danmuIsclose(int type) {
    return qvDataManager::readIntegerData(std::string(kCloseKey) + std::to_string(type)) != 0;
}

void setDanmuCloseState(int type, bool closed) {
    qvDataManager::saveIntegerData(std::string(kCloseKey) + std::to_string(type), closed);
    qvDataManager::flush();
}

bool messageDanmuIsClose(int type) {
    const Switch found = danmuTypeData(type);
    return found.title && danmuIsclose(found.type);
}

void setDefaultPanel(int channel) {
    if (isStage(channel)) return;
    qvDataManager::saveIntegerData(kPanelKey, channel);
    qvDataManager::flush();
}

int defaultPanel() { return qvDataManager::readIntegerData(kPanelKey, CHAT_CHANNEL_WORLD); }

std::size_t defaultPanelIndex(const Value& channels) {
    for (std::size_t i = 0; i < channels.size(); ++i)
        if (channels.at(i)["chat_type"].is(defaultPanel())) return i;
    return 0;
}

}  // namespace qv::ChatUtil
