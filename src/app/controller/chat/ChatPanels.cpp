#include "app/controller/chat/ChatPanels.h"

#include <cmath>

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kHeight = 220, kAbove = 90;
constexpr int kEmojiInRow = 8, kEmojiPages = 4, kColoursInRow = 7;

}  // namespace

ChatInputBase::ChatInputBase(float width) {
    setSize({width, kHeight});
    setZ(100);
    onTouch({.began = [](const Touch&) { return true; }});
    const Size view = Stage::get().view();
    auto* cover = add<ColourBox>(Colour{0, 0, 0, 118}, Size{2 * view.w, 2 * view.h});
    cover->setPosition({-view.w, -view.h / 2});
    const Size size{width - 40, kHeight};
    content_ =
        place(*this, qvdisplay::create9Png("home/ver1_frame_0.png", {12, 12}, size), {width / 2, kHeight / 2 + kAbove});
    content_
        ->add<qvButton>(
            Vec2{size.w - 10, size.h},  // on the screen also where the panel is as wide as that
            ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = [this] { remove(); }})
        ->setZ(10);
}

// Four pages, moved by the finger; one always comes to rest in the middle.
EmojiView::EmojiView(float width, Callback<int> chosen) : ChatInputBase(width), chosen_(std::move(chosen)) {
    const Size size{content_->size().w - 20, kHeight};
    pages_ = content_->add<ScrollView>(size, Way::Horizontal);
    pages_->setPosition({10, 0});
    pages_->setInnerSize({size.w * kEmojiPages, size.h});
    for (int page = 0; page < kEmojiPages; ++page) addPage(page);
    scope().every(0.05, [this] { settle(); });
}

void EmojiView::addPage(int page) {
    constexpr float kSize = 80, kFirst = 70, kRow = 100;
    const Size size = pages_->size();
    const float between = kSize + (size.w - kEmojiInRow * kSize - 60) / (kEmojiInRow - 1);
    for (int i = 0; i < 2 * kEmojiInRow; ++i) {
        const int emoji = page * 2 * kEmojiInRow + i + 1;
        const Vec2 at{
            size.w * static_cast<float>(page) + kFirst + between * static_cast<float>(i % kEmojiInRow),
            size.h - 65 - kRow * static_cast<float>(i / kEmojiInRow)};
        pages_->inner().add<qvButton>(
            at, ButtonOptions{
                    .size = Size{kSize, kSize},
                    .normalPath = "emoji/emoji_" + std::to_string(emoji) + ".png",
                    .swallowTouches = false,
                    .clickCallback = [this, emoji] {
                        remove();
                        chosen_(emoji);
                    }});
    }
}

void EmojiView::settle() {
    if (pages_->dragged() || pages_->gliding()) return;
    const float width = pages_->size().w, x = pages_->offset().x, rest = std::round(x / width) * width;
    if (std::abs(x - rest) > 1) pages_->setOffset({rest, 0}, 0.2);
}

ChatColorView::ChatColorView(float width, Callback<int> chosen) : ChatInputBase(width) {
    constexpr float kSize = 70, kFirst = 65, kRow = 90;
    const Size size = content_->size();
    const float between = kSize + (size.w - kColoursInRow * kSize - 60) / (kColoursInRow - 1);
    for (int i = 0; i < 2 * kColoursInRow; ++i) {
        const Vec2 at{
            kFirst + between * static_cast<float>(i % kColoursInRow),
            size.h - 75 - kRow * static_cast<float>(i / kColoursInRow)};
        auto* button = content_->add<qvButton>(
            at, ButtonOptions{.size = Size{kSize, kSize}, .clickCallback = [this, chosen, colour = i + 1] {
                                  remove();
                                  chosen(colour);
                              }});
        button->add<ColourBox>(ChatUtil::indexToColor(i + 1), Size{kSize, kSize});
    }
}

ChatSettingView::ChatSettingView(float width, const Value& channels) : ChatInputBase(width) {
    constexpr float kBox = 40;
    const Size size = content_->size();
    int number = 0;
    for (const Value& channel : channels.rows()) {
        const ChatUtil::Switch found = ChatUtil::danmuTypeData(channel["chat_type"].integer());
        if (!found.title) continue;
        const Vec2 at{
            40 + kBox / 2 + (number % 2 ? size.w / 2 : 0),
            size.h - 40 - kBox / 2 - (kBox + 20) * static_cast<float>(number / 2)};
        ++number;
        const auto flip = [type = found.type](qvButton& box) {
            Node* mark = box.child("mark");
            mark->setVisible(!mark->visible());
            ChatUtil::setDanmuCloseState(type, mark->visible());
        };
        auto* box = content_->add<qvButton>(
            at, ButtonOptions{
                    .normalPath = "home/di_2.png",
                    .isScale9 = true,
                    .scale9OriginRect = {0, 0, 30, 30},
                    .scale9Rect = {12, 12, 6, 6},
                    .scale9Size = {kBox, kBox},
                    .forceTouchRect = Rect{0, 0, 220, kBox},
                    .clickCallback = flip});
        auto* mark = place<Sprite>(*box, {kBox / 2, kBox / 2}, kByMiddle, "home/checked.png");
        mark->setName("mark");
        mark->setScale(0.8f);
        mark->setVisible(ChatUtil::danmuIsclose(found.type));
        place(
            *box, qvdisplay::newLabel2(I18N(found.title), gameSys::fontSize18, gameSys::yellowColor),
            {kBox + 10, kBox / 2}, kByLeft);
    }
}

}  // namespace qv
