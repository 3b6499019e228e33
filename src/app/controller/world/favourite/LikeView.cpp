#include "app/controller/world/favourite/LikeView.h"

#include "app/world/PlaceParts.h"
#include "constant/I18N.h"
#include "constant/serverApi/world.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {
constexpr Size kWindow{480, 420};
constexpr int kKinds = 3, kPurple = 3;
}  // namespace

LikeView::LikeView(Value data) : PopCtrl("LikeView", {.size = kWindow}), data_(std::move(data)) {
    const Window window = setBackGroundType(1, {});
    addPlace(*window.content);
    addKinds(*window.content);
    window.content->add<qvButton>(
        Vec2{kWindow.w / 2, 42}, ButtonOptions{.text = I18N("确定"), .clickCallback = [this] { save(); }});
    choose(selectedType_);
}

void LikeView::addPlace(Node& content) {
    constexpr Size kPicture{190, 140};
    constexpr float kTexts = 225, kTop = kWindow.h - 46, kLine = 34;
    const Value info = data_["info"];
    place(content, placePicture(info, kPicture, 0.8f), {115, kWindow.h - 165}, kByBottom);
    const auto text = [&](const std::string& words, int line, Colour colour) {
        return place(
            content, qvdisplay::newLabel2(words, fontSize22, colour), {kTexts, kTop - kLine * static_cast<float>(line)},
            kByLeft);
    };
    text(info["name"].text(), 0, qvdisplay::nickNameColor(kPurple));
    text("Lv" + info["lev"].text("1"), 1, whiteColor);
    text(I18N("坐标"), 2, darkColor);
    text(placeText(info["id"]), 3, whiteColor);
}

void LikeView::addKinds(Node& content) {
    constexpr Size kBox{kWindow.w - 40, 165};
    constexpr float kMiddle = 78;
    auto* box = place(content, qvdisplay::createScale9Back2(kBox), {kWindow.w / 2, 78}, kByBottom);
    place(*box, qvdisplay::newLabel2(I18N("选择收藏类型"), fontSize18, darkColor), {kBox.w / 2, kBox.h - 20});
    for (int kind = 1; kind <= kKinds; ++kind) {
        const Vec2 at{kBox.w * static_cast<float>(kind) / (kKinds + 1), kMiddle};
        const std::string number = std::to_string(kind);
        frames_[kind] = place<Sprite>(*box, at, kByMiddle, "home/bg_chose.png");
        box->add<qvButton>(
            at, ButtonOptions{.normalPath = "world/ico_collect_" + number + ".png", .clickCallback = [this, kind] {
                                  choose(kind);
                              }});
        place(*box, qvdisplay::newLabel2(data_["fav_type"][number], fontSize18), {at.x, 18});
    }
}

void LikeView::choose(int kind) {
    selectedType_ = kind;
    for (const auto& [one, frame] : frames_) frame->setVisible(one == kind);
}

void LikeView::save() {
    act(serverApi::world_addfav, Value{{"id", data_["info"]["id"]}, {"fav_type", selectedType_}},
        [this](const Value&) { closeSelf(); });
}

}  // namespace qv
