#include "app/controller/chat/ChatCells.h"

#include <ctime>

#include "app/player/ServerTime.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kPadding = 20, kBeside = 125, kText = 70;  // beside and around the words
constexpr float kAround = 140, kAroundNotice = 45, kLeast = 40;

std::unique_ptr<QVRichText> words(const Value& message, float row) {
    return ChatUtil::createInfoLabel(
        ChatUtil::messageConvert(message), row - kBeside - kText, ChatUtil::isSystem(message) ? greenColor : kBlack);
}

// "13:05", with the day when it was another one.
std::string getTimeString(double moment) {
    const auto parts = [](double time) {
        const auto seconds = static_cast<std::time_t>(time);
        std::tm result{};
        ::localtime_r(&seconds, &result);
        return result;
    };
    const std::tm then = parts(moment), now = parts(qvdisplay::serverTime());
    const bool today = then.tm_year == now.tm_year && then.tm_yday == now.tm_yday;
    char text[32];
    std::strftime(text, sizeof text, today ? "%H:%M" : "%m-%d %H:%M", &then);
    return text;
}

}  // namespace

float ChatBaseCell::cellHeight(const Value& message, float width) {
    const float height = words(message, width)->size().h;
    if (ChatUtil::isSystem(message)) return height + kAroundNotice;
    return height < kLeast ? kAround : height + kAround;
}

std::unique_ptr<ChatBaseCell> ChatBaseCell::create(
    const Value& message, Size row, Node& scrolls, ChatCallback callback) {
    if (ChatUtil::isSystem(message)) return std::make_unique<ChatSysCell>(message, row);
    return std::make_unique<ChatCell>(message, row, scrolls, std::move(callback));
}

ChatBaseCell::ChatBaseCell(const Value& message, Size row) : message_(message) { setSize(row); }

std::unique_ptr<Node> ChatBaseCell::timeLabel() const {
    return qvdisplay::newLabel2(getTimeString(message_["add_time"].num(qvdisplay::serverTime())), fontSize18);
}

void ChatBaseCell::addIcon(Node& bubble) const {
    const std::string icon = ChatUtil::getMsgIcon(message_["type"].integer());
    if (!icon.empty()) place<Sprite>(bubble, {bubble.size().w - 24, 20}, kByMiddle, icon);
}

// Others speak from the left, the player from the right.
ChatCell::ChatCell(const Value& message, Size row, Node& scrolls, ChatCallback callback)
    : ChatBaseCell(message, row), isSelf_(ChatUtil::isSelf(message)) {
    const Size size{row.w - kBeside, row.h - kText};
    Node* bubble = place(
        *this,
        isSelf_ ? qvdisplay::scale9BgCustom("home/TextNodeBkg_1.png", {0, 0, 132, 108}, {60, 60, 10, 10}, size)
                : qvdisplay::scale9BgCustom("home/TextNodeBkg_2.png", {0, 0, 132, 108}, {28, 60, 10, 10}, size),
        {isSelf_ ? 10 : row.w - 10, kPadding}, isSelf_ ? kByBottomLeft : kByBottomRight);
    place(*bubble, words(message, row.w), {isSelf_ ? 20.f : 30.f, size.h / 2 + 5}, kByLeft);
    addIcon(*bubble);
    addFace(scrolls, std::move(callback));
    constexpr float kCross = 40;  // the page's own lies over the corner
    place(
        *this, timeLabel(), {isSelf_ ? kPadding : row.w - kPadding - kCross, row.h - kPadding},
        isSelf_ ? kByTopLeft : kByTopRight);
}

void ChatCell::addFace(Node& scrolls, ChatCallback callback) {
    constexpr float kFace = 80, kTime = 220;  // with what lies between
    const Value face = message_["user"]["face"];
    if (!face.present()) return;
    const float x = isSelf_ ? size().w - kPadding : kPadding, top = size().h - kPadding, way = isSelf_ ? -1 : 1;
    auto* button = place<FaceButton>(
        *this, {x, top}, isSelf_ ? kByTopRight : kByTopLeft, face,
        FaceOptions{
            .callback = [callback](FaceButton&, const Value& who) { callback(kChatFace, who); },
            .noTips = true,
            .boxNode = &scrolls});
    button->setScale(kFace / button->size().w);
    fit(*place(
            *this, qvdisplay::newLabel2(ChatUtil::senderName(message_), fontSize18, yellowColor),
            {x + way * (kFace + kPadding), top}, isSelf_ ? kByTopRight : kByTopLeft),
        size().w - kFace - kTime);
}

ChatSysCell::ChatSysCell(const Value& message, Size row) : ChatBaseCell(message, row) {
    const Size size{row.w - kBeside + kText, row.h - 25};
    Node* band = place(*this, qvdisplay::create9Png("home/di_4.png", {20, 14}, size), {row.w / 2, 5}, kByBottom);
    place(*band, words(message, row.w), {size.w / 2, size.h / 2});
    addIcon(*band);
    place(*this, timeLabel(), {row.w / 2, row.h}, kByTop);
}

}  // namespace qv
