#include "app/manager/qvAlertManager.h"

#include "app/constant/I18N.h"
#include "app/constant/gameSys.h"
#include "app/manager/ServerAction.h"
#include "app/manager/qvSceneManager.h"
#include "app/mitlib/Backs.h"
#include "app/mitlib/Formats.h"
#include "app/mitlib/Labels.h"
#include "app/mitlib/RichTexts.h"
#include "app/view/Windows.h"
#include "app/view/qvButton.h"
#include "app/view/scene/QVScene.h"
#include "engine/Stage.h"

namespace qv {

namespace {

constexpr const char* kDialog = "msgnode1";

Vec2 middle() { return {Stage::get().view().w / 2, Stage::get().view().h / 2}; }

// Takes every touch and dims what lies below.
Node* addOverlay(QVScene& scene, const char* name) {
    if (Node* before = scene.child(name)) before->remove();
    auto* overlay = scene.add<Node>();
    overlay->setName(name);
    overlay->setSize(Stage::get().view());
    overlay->setZ(gameSys::kUI_ZORDER_ALERT_55555);
    overlay
        ->add<qvButton>(middle(), ButtonOptions{.normalPath = "home/black.png",
                                                .isScale9 = true,
                                                .scale9OriginRect = {0, 0, 100, 100},
                                                .scale9Rect = {10, 10, 80, 80},
                                                .scale9Size = Stage::get().view(),
                                                .isScale = false,
                                                .silent = true})
        ->setButtonOpacity(100);
    return overlay;
}

void addCountdown(Node& window, int seconds) {
    auto* label = window.add(qvdisplay::newLabel2(qvdisplay::formatTime(seconds), gameSys::fontSize18));
    label->setAnchor({0.5f, 1});
    label->setPosition({200, 110});
    auto left = std::make_shared<int>(seconds);
    label->run(repeat(seconds, seq(wait(1), call([label, left] { label->setText(qvdisplay::formatTime(--*left)); }))));
}

void addButtons(Node& window, Node& overlay, const Dialog& dialog) {
    const std::size_t count = dialog.buttons.size();
    for (std::size_t i = 0; i < count; ++i) {
        const AlertButton& button = dialog.buttons[i];
        const float x = count == 1 ? 200 : 280 - 160 * static_cast<float>(i) / static_cast<float>(count - 1);
        const auto press = [&overlay, action = button.action, tag = button.tag ? button.tag : static_cast<int>(i) + 1,
                            pressed = dialog.pressed, ok = dialog.ok, fail = dialog.fail] {
            Weak<Node> alert(&overlay);
            const auto close = [alert] {
                if (alert) alert.get()->remove();
            };
            if (pressed) pressed(tag);
            executeAction(action, {.ok = ok, .fail = fail, .close = close});
        };
        window.add<qvButton>(Vec2{x, 60},
                             ButtonOptions{.normalPath = count == 2 && i == 0 ? "home/btn_y_2.png" : "home/btn_y_1.png",
                                           .text = button.name,
                                           .clickCallback = press});
    }
}

}  // namespace

qvAlertManager& gqvAlertManager() { return qvAlertManager::get(); }

void qvAlertManager::createAlert(const Value& message, const Reply& ok, const Reply& fail) {
    if (!message.isRecord()) return;
    const Value kind = message["type"];
    if (kind.is(1)) return createAlertView1(message);
    if (kind.present() ? !kind.is(0) : !message["content"].present()) return;

    Dialog dialog{.title = message["title"].text(),
                  .content = message["content"].text(),
                  .time = static_cast<int>(message["time"].whole()),
                  .ok = ok,
                  .fail = fail};
    for (std::size_t i = 0; i < message["button"].size(); ++i) {
        const Value button = message["button"].at(i);
        dialog.buttons.push_back({button["name"].text(), button, static_cast<int>(button["tag"].whole())});
    }
    if (dialog.buttons.empty()) dialog.buttons = {{message["name"].text(I18N("确定"))}};
    createAlertView0(std::move(dialog));
}

void qvAlertManager::createAlertMsgs(const Value& list, const Reply& ok, const Reply& fail) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene || !list.isList()) return;
    for (std::size_t i = 0; i < list.size(); ++i)
        scene->run(seq(wait(0.1 * static_cast<double>(i)),
                       call([this, message = list.at(i), ok, fail] { createAlert(message, ok, fail); })));
}

Node* qvAlertManager::createAlertView0(Dialog dialog) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene) return nullptr;
    Node* overlay = addOverlay(*scene, kDialog);
    Callback<> close;
    if (dialog.hasCloseBtn)
        close = [overlay, closed = dialog.closed] {
            overlay->remove();
            if (closed) closed();
        };
    Node& window = *createWindow1(*overlay, {400, 230}, {.callback = close}).window;
    window.setAnchor({0.5f, 0.5f});
    window.setPosition(middle());

    if (!dialog.title.empty())
        window.add(qvdisplay::newLabel2(dialog.title, gameSys::fontSize24, gameSys::darkColor))
            ->setPosition({200, 200});
    if (!dialog.content.empty()) {
        auto* text = window.add(qvdisplay::newRichText({330, 0}, dialog.content,
                                                       {.size = gameSys::fontSize18, .color = gameSys::darkColor}));
        text->setAnchor({0.5f, 0.5f});
        text->setPosition({200, 142});
        if (dialog.time > 0) addCountdown(window, dialog.time);
    }
    addButtons(window, *overlay, dialog);
    return overlay;
}

void qvAlertManager::createAlertView1(const Value& messageOrText, double seconds) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene) return;
    const Value content = messageOrText.isRecord() ? messageOrText["content"] : messageOrText;
    const Size size{Stage::get().view().w - 280, 50};
    auto* toast = scene->add<Node>();
    toast->setSize(size);
    toast->setAnchor({0.5f, 0.5f});
    toast->setPosition(middle() - Vec2{0, 50});
    toast->setZ(gameSys::kUI_ZORDER_ALERT_55555);
    toast->passOpacity(true);
    auto* back =
        toast->add(qvdisplay::scale9BgCustom("home/pa_btframe_1.png", {0, 0, 236, 44}, {0, 11, 236, 22}, size));
    back->setPosition({size.w / 2, size.h / 2});
    auto* text = toast->add(qvdisplay::newRichText({size.w, 0}, content, {.size = gameSys::fontSize24}));
    text->passOpacity(true);
    text->setAnchor({0.5f, 0.5f});
    text->setPosition({size.w / 2, size.h / 2});
    toast->run(seq(moveBy({0, 50}, 0.1), wait(seconds), together(moveBy({0, 50}, 0.5), fadeOut(0.5)), removeSelf()));
}

bool qvAlertManager::dialogStands() const {
    const QVScene* scene = gqvSceneManager().getCurScene();
    return scene && scene->child(kDialog);
}

}  // namespace qv
