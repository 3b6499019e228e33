#include "app/message/qvAlertManager.h"
#include "app/navigation/ServerAction.h"
#include "app/parts/TextField.h"
#include "engine/EditBox.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/face/Bodies.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

ButtonOptions fieldLook(float width) {
    return {
        .normalPath = "home/input_bg.png",
        .isScale9 = true,
        .scale9Rect = {15, 15, 4, 4},
        .scale9Size = {width, 50},
        .fontsize = 20,
        .fontcolor = {42, 22, 8},
        .outline = 0};
}

void addFields(Board& board) {
    const float top = board.size().h;
    board.add<TextField>(Vec2{200, top - 84}, fieldLook(340), TextFieldOptions{.hint = "点击输入名称", .maxlength = 8});
    board.note({34, 114}, "最多八个字；点开后在屏幕顶端输入");
    const auto box = [&](float fromTop, EditBoxOptions options) {
        Node* back = board.add<Scale9>("home/input_bg.png", Rect{}, Rect{15, 15, 4, 4}, Size{340, 50});
        back->setPosition({200, top - fromTop});
        auto* edit = back->add<EditBox>(Size{310, 46}, std::move(options));
        edit->setAnchor({0.5f, 0.5f});
        edit->setPosition({170, 25});
        return edit;
    };
    EditBox* account = box(176, {.fontSize = 20, .hint = "直接输入：账号"});
    EditBox* secret = box(240, {.fontSize = 20, .hint = "密码", .password = true});
    account->setNext(secret);
    secret->setText("123456");
}

void addAlerts(Board& board) {
    const auto button = [&](int place, const char* text, Look look, std::function<void()> click) {
        board.add<qvButton>(
            Vec2{115 + static_cast<float>(place % 2) * 200, board.size().h - 84 - static_cast<float>(place / 2) * 76},
            ButtonOptions{
                .look = look,
                .isScale9 = true,
                .scale9Rect = {16, 16, 74, 15},
                .scale9Size = {170, 54},
                .text = text,
                .clickCallback = std::move(click)});
    };
    button(0, "提 示", Look::Quiet, [] { gqvAlertManager().createAlertView1("援军已出发"); });
    button(1, "对话框", Look::Main, [] {
        gqvAlertManager().createAlertView0(
            {.title = "提 示",
             .content = "花费[color=#FFFF00]300[/color]晶石立即完成升级？",
             .buttons = {{"确定"}, {"取消"}}});
    });
    button(2, "倒计时", Look::Main, [] {
        gqvAlertManager().createAlertView0(
            {.title = "邀 请",
             .content = "盟友邀你共赴[color=#00FFFF]北境[/color]",
             .time = 30,
             .buttons = {{"出征"}}});
    });
    button(3, "未开放", Look::Danger, [] { executeAction(Value::record({{"action", 2}, {"url", 1}})); });
}

const Page page(11, "对 话", [](Board& board) {
    Board fields = board.panel({10, 10}, {430, 480}, "输入文字");
    addFields(fields);
    Board alerts = board.panel({450, 10}, {440, 480}, "对玩家说话");
    addAlerts(alerts);

    auto* lord = alerts.add<MasterBody>(104);
    lord->setScale(0.62f);
    lord->setAnchor({1, 0});
    lord->setPosition({432, 6});
    lord->setDirection(1);
    Node* bubble = alerts.put({16, 262}, qvdisplay::createScale9Back5({230, 110}));
    bubble
        ->add(qvdisplay::newRichText(
            {200, 0}, "主公，[color=#A3201A]敌军来犯[/color]！城墙已备，只待号令。",
            {.size = 19, .color = {42, 22, 8}, .outline = 0}))
        ->setPosition({16, 24});
});

}  // namespace
}  // namespace qv::gallery
