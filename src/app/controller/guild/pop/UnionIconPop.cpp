#include "app/controller/guild/pop/UnionIconPop.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/UnionLogo.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{880, 500}, kRow{850, 112};
constexpr float kCell = 100;

}  // namespace

UnionIconPop::UnionIconPop(int flag, int logo, std::function<void(int, int)> chosen)
    : PopCtrl("UnionPop", {.size = kWindow}), flag_(flag), logo_(logo), chosen_(std::move(chosen)) {
    Node& content = *setBackGroundType(2, {.title = I18N("设计微章")}).content;
    Node* stand = place(content, qvdisplay::createScale9Back10({220, 150}), {kWindow.w / 2, kWindow.h - 12}, kByTop);
    preview_ = place<UnionLogo>(*stand, {110, 75}, kByMiddle, flag_, logo_);
    preview_->setScale(1.3f);
    logos_ = addChoice(content, 262, "标志", "flag/flag_logo_", logo_);
    flags_ = addChoice(content, 142, "微章", "flag/flag_", flag_);
    const auto button = [&](float x, const char* text, Look look, std::function<void()> pressed) {
        content.add<qvButton>(
            Vec2{x, 44}, ButtonOptions{.look = look, .text = I18N(text), .clickCallback = std::move(pressed)});
    };
    button(kWindow.w / 2 - 110, "取 消", Look::Quiet, [this] { closeSelf(); });
    button(kWindow.w / 2 + 110, "确 定", Look::Main, [this] {
        const auto chosenNow = chosen_;
        const int flagNow = flag_, logoNow = logo_;
        closeSelf();
        chosenNow(flagNow, logoNow);
    });
}

List* UnionIconPop::addChoice(Node& content, float y, const char* title, const char* picture, int& choice) {
    Node* row = place(content, qvdisplay::createScale9Back2(kRow), {kWindow.w / 2, y});
    place(*row, qvdisplay::newLabel2(I18N(title), gameSys::fontSize20, gameSys::darkColor), {38, kRow.h / 2});
    const auto fill = [picture, &choice](Node& cell, std::size_t number) {
        const Vec2 middle{cell.size().w / 2, cell.size().h / 2};
        const int shown = static_cast<int>(number) + 1;
        place<Sprite>(cell, middle, kByMiddle, picture + std::to_string(shown) + ".png")->setScale(0.9f);
        if (shown == choice) place<Sprite>(cell, middle, kByMiddle, "home/bg_chose.png")->setScale(0.87f);
    };
    const auto choose = [this, &choice](std::size_t number) {
        choice = static_cast<int>(number) + 1;
        preview_->setFlagTexture(flag_);
        preview_->setLogoTexture(logo_);
        for (List* list : {logos_, flags_}) list->refresh();
    };
    auto* list = row->add<List>(
        Size{kRow.w - 80, kRow.h - 8}, Rows{.height = kCell, .fill = fill, .tapped = choose, .way = Way::Horizontal});
    list->setPosition({74, 4});
    list->show(kEmblems);
    list->setOffset({list->size().w / 2 - kCell * static_cast<float>(choice), 0});  // the chosen one is in sight
    return list;
}

}  // namespace qv
