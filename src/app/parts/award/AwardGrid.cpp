#include "app/parts/award/AwardGrid.h"

#include "app/navigation/ServerAction.h"
#include "app/parts/ServerButtons.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/room.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{510, 560}, kGrid{475, 450};
constexpr int kColumns = 3;

}  // namespace

AwardGrid::AwardGrid() : PopCtrl("PublicPopCtrl", {.size = kWindow}) {}

AwardGrid::AwardGrid(const Value& data) : AwardGrid() { show(data); }

AwardGrid::AwardGrid(const Shared& shared) : AwardGrid() {
    onTouch({.ended = [this](const Touch&) {
        if (!child("window")) closeSelf();  // nobody has to wait for the answer
    }});
    ask(
        serverApi::room_zhanxing_info, shared.parm, [this](const Value& data) { show(data); }, [this] { closeSelf(); });
}

void AwardGrid::show(const Value& data) {
    Node& window = *setBackGroundType(1, {}).window;
    constexpr float kMiddle = kWindow.w / 2, kTitle = kWindow.h - 28;
    const Node* title = place(
        window, qvdisplay::newLabel2(I18N("奖励纪录"), gameSys::fontSize24, gameSys::darkColor), {kMiddle, kTitle});
    for (const float side : {-1.f, 1.f}) {
        auto line = std::make_unique<Sprite>("home/di_line.png");
        line->setFlip(side < 0, false);
        line->setSize({120, line->size().h});
        place(
            window, std::move(line), {kMiddle + side * (title->size().w / 2 + 12), kTitle},
            side < 0 ? kByRight : kByLeft);
    }
    Node* grid = place(window, qvdisplay::createScale9Back2(kGrid), {kMiddle, kWindow.h - 52}, kByTop);
    for (int i = 0; i < kColumns * kColumns; ++i) {
        const float column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
        Node* cell = place(
            *grid, std::make_unique<Sprite>("home/tlp_bg_1.png"),
            {kGrid.w * (2 * column + 1) / 6, kGrid.h * (5 - 2 * row) / 6 + 5});
        addPrize(*cell, data["list"].at(i));
    }
    addButtons(window, data["btn"]);
}

void AwardGrid::addPrize(Node& cell, const Value& prize) const {
    const Vec2 middle{cell.size().w / 2, cell.size().h / 2};
    if (prize.present()) {
        auto face = std::make_unique<FaceButton>(prize, FaceOptions{.noBox = true});
        face->setNumVisibleMethod(prize["type"].is(faceKind::kProp) && prize["ico"].is(3));
        place(cell, std::move(face), middle);
    }
    if (prize["show_spac"].is(1)) {
        Node* shine = place(cell, std::make_unique<Sprite>(), middle);
        shine->run(forever(playFrames("animation/home/ani_show_arawd.plist")));
    }
    if (!prize["msg"]["state"].is(1)) return;
    const auto ribbon = [&](const char* picture, const std::string& text, Vec2 at, float stretch) {
        place(cell, std::make_unique<Sprite>(picture), at)->setScale(stretch, 1);
        place(cell, qvdisplay::newLabel2(text, gameSys::fontSize16, gameSys::yellowColor2), at);
    };
    ribbon("home/team_sub_title_bug.png", I18N("已领取"), {middle.x, cell.size().h - 12}, 0.7f);
    ribbon("home/tlp_bz.png", I18N("第%d翻", prize["msg"]["order"].integer()), {middle.x, 6}, 1);
}

void AwardGrid::addButtons(Node& window, const Value& buttons) {
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const Value button = buttons.at(i);
        const auto press = [this, button] {
            if (button["action"].is(1) && button["url"].present())
                act(button["url"].text(), button["parm"]);
            else if (button["action"].is(2))
                executeAction(button);
        };
        window.add<qvButton>(
            i == 0 ? Vec2{kWindow.w / 2, 35} : Vec2{90, 35},
            ButtonOptions{.look = lookOf(button["type"]), .text = button["name"].text(), .clickCallback = press});
    }
}

}  // namespace qv
