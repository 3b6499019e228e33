#include "app/controller/guild/GuardianView.h"

#include "app/navigation/PageCtrl.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/Windows.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kPanel{780, 470};
constexpr float kLeft = 300;  // width of the emblem's side

}  // namespace

void addGuardian(Node& parent, Vec2 middle, const Value& kind) {
    const int type = kind.integer(1);
    // Where the light of each kind stands, away from the middle.
    constexpr Vec2 kLight[] = {{0, 0}, {0, 7}, {-2, 4}, {-2, 2}, {-1, -2}};
    const Vec2 light = type >= 1 && type <= 5 ? kLight[type - 1] : Vec2{};
    place<Sprite>(parent, middle + light, kByMiddle, "")
        ->run(forever(playFrames("animation/UnionCtrl_" + std::to_string(type) + "_ani.plist")));
    place<Sprite>(parent, middle - Vec2{0, 74}, kByMiddle, "home/mg_w" + std::to_string(type) + ".png");
}

GuardianView::GuardianView(const Value& detail, std::function<void(const Value&)> pressed) {
    const Size view = Stage::get().view();
    setSize(view);
    setZ(kOverChat);
    addVeil(*this);
    const Window window =
        createWindow2(*this, kPanel, {.title = I18N("公会守护微章"), .callback = [this] { remove(); }});
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition({view.w / 2, view.h / 2});
    addEmblem(*window.content, detail["info"], std::move(pressed));
    addLevels(*window.content, detail["list"]);
}

void GuardianView::addEmblem(Node& panel, const Value& info, std::function<void(const Value&)> pressed) {
    constexpr float kMiddle = 20 + kLeft / 2;
    place(panel, qvdisplay::createScale9Back10({kLeft, kPanel.h - 40}), {kMiddle, kPanel.h / 2});
    place<Sprite>(panel, {kMiddle, 330}, kByMiddle, "home/mg_c" + info["type"].text("1") + ".png");
    addGuardian(panel, {kMiddle, 330}, info["type"]);
    place(panel, qvdisplay::newRichText({kLeft - 40, 0}, info["max_attr"], {.size = fontSize20}), {kMiddle, 185});
    const Value button = info["btn"];
    if (button.present())
        panel.add<qvButton>(
            Vec2{kMiddle, 70},
            ButtonOptions{.text = button["title"].text(), .clickCallback = [pressed, button] { pressed(button); }});
    else
        place(panel, qvdisplay::newRichText({kLeft - 40, 0}, info["btn_msg"], {.size = fontSize18}), {kMiddle, 75});
}

void GuardianView::addLevels(Node& panel, const Value& levels) {
    constexpr Size kRow{410, 80};
    constexpr float kTexts = 310;
    constexpr int kHighest = 5;
    const float x = 40 + kLeft + kRow.w / 2;
    float y = kPanel.h - 20 - kRow.h / 2;
    int badge = kHighest;
    for (const Value& level : levels.rows()) {
        const bool chosen = level["is_choose"].is(1);
        Node* row = place(panel, qvdisplay::createScale9Back2(kRow), {x, y});
        if (chosen)
            place(*row, qvdisplay::create9Png("home/pa_btframe_2.png", {20, 20}, kRow), {kRow.w / 2, kRow.h / 2});
        place<Sprite>(*row, {42, kRow.h / 2}, kByMiddle, "home/gh_hy_" + std::to_string(badge--) + ".png");
        place(*row, qvdisplay::newRichText({kTexts, 36}, level["attr_info"], {.size = fontSize20}), {84, 54}, kByLeft);
        fit(*place(
                *row, qvdisplay::newLabel2(level["tips"], fontSize16, chosen ? whiteColor : grayColor), {84, 24},
                kByLeft),
            kTexts);
        y -= kRow.h + 7;
    }
}

}  // namespace qv
