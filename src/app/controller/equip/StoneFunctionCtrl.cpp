#include "app/controller/equip/StoneFunctionCtrl.h"

#include <algorithm>

#include "app/parts/hero/HeroChange.h"
#include "app/parts/hero/HeroParts.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/serverApi/card.h"
#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{365, 295};

}  // namespace

StoneFunctionCtrl::StoneFunctionCtrl(const Value& gem)
    : PopCtrl("StoneFunctionCtrl", {.size = kWindow, .showCapture = false}), gem_(gem) {
    const Window window = setBackGroundType(1, {});
    placeBeside(*window.window);
    addGem(*window.content);
    const Value bid = gem_["stone"]["bid"];
    const auto button = [&](float x, Look look, const char* text, std::function<void()> press) {
        return window.content->add<qvButton>(
            Vec2{x, 60},
            ButtonOptions{.look = look, .text = I18N(text), .fontsize = gameSys::fontSize20, .clickCallback = [press] {
                              press();
                          }});
    };
    button(66, Look::Quiet, "卸 下", [this, bid] {
        change(serverApi::card_do_off, Value{{"type", faceKind::kStone}, {"bid", bid}});
    });
    button(kWindow.w / 2, Look::Quiet, "更 换", [this, gem] {
        closeSelf();
        chooseFromBag(I18N("更换宝石"), gem["parm"], gem["wear"], gem["details"]);
    });
    button(kWindow.w - 66, Look::Main, "替换高级", [this, bid] {
        change(serverApi::do_stone_better, Value{{"bid", bid}});
    })->showRedDot(gem_["better"].integer());
}

// Above the gem where there is room, else below it.
void StoneFunctionCtrl::placeBeside(Node& window) {
    constexpr float kGap = 30, kEdge = 12;
    if (!gem_["x"].present()) return;
    const float x = static_cast<float>(gem_["x"].num()), top = static_cast<float>(gem_["top"].num()),
                bottom = static_cast<float>(gem_["bottom"].num()), share = static_cast<float>(gem_["share"].num(0.5));
    const bool above = top + kGap + kWindow.h + kEdge < size().h;
    const float left = std::clamp(x - share * kWindow.w, kEdge, size().w - kWindow.w - kEdge);
    window.setAnchor({0, above ? 0.f : 1.f});
    window.setPosition({left, above ? top + kGap : bottom - kGap});
    auto* arrow = place<Sprite>(*this, {x, above ? top + kGap / 2 : bottom - kGap / 2}, kByMiddle, "home/arrow_1.png");
    arrow->setRotation(above ? 90 : 270);
    arrow->setZ(1);
}

void StoneFunctionCtrl::addGem(Node& content) {
    constexpr float kFace = 90, kTexts = 130, kMiddle = kWindow.h - 100;
    const Value gem = gem_["stone"];
    const int quality = gem["sort"].integer();
    Value shown = gem.copy();
    shown.erase("title");
    auto face = std::make_unique<FaceButton>(shown);
    face->setNumVisibleMethod(false);
    face->setScale(kFace / face->size().w);
    place(content, std::move(face), {26, kMiddle}, kByLeft);
    auto name = qvdisplay::createNicknameLabel(quality, gem["name"], gameSys::fontSize22);
    fit(*place(content, std::move(name), {kTexts, kMiddle + 18}, kByLeft), kWindow.w - kTexts - 20);
    auto gain = qvdisplay::newLabel2(
        gem["title"].text() + "  " + gem["content"].text(), gameSys::fontSize18, qvdisplay::nickNameColor(quality));
    fit(*place(content, std::move(gain), {kTexts, kMiddle - 18}, kByLeft), kWindow.w - kTexts - 20);
}

// The hero's new card counts also when the player has closed this meanwhile.
void StoneFunctionCtrl::change(std::string_view path, const Value& parm) {
    const auto changed = [page = Weak(this), details = gem_["details"]](const Value& reply) {
        if (page) page.get()->closeSelf();
        const Value data = reply["data"];
        Value told = details.present() ? details.copy() : Value::record();
        told.set("data", data);
        announceHero(data["hero_data"], told);
    };
    sendForGood(path, parm, changed, {}, {.oneAtATime = true});
}

}  // namespace qv
