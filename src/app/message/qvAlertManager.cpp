#include "app/message/qvAlertManager.h"

#include <algorithm>
#include <utility>

#include "app/guide/GuideHand.h"
#include "app/guide/qvGuideManager.h"
#include "app/message/alert/AlertParts.h"
#include "app/message/alert/Banners.h"
#include "app/message/alert/Choices.h"
#include "app/message/alert/Toasts.h"
#include "app/message/qvTipManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/buttonLook.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

void addCountdown(Node& window, int seconds, float top) {
    auto* label = place(window, qvdisplay::newLabel2("", gameSys::fontSize18), {200, top}, kByTop);
    everySecond(*label, [label, left = Countdown(seconds)] { label->setText(qvdisplay::formatTime(left.left())); });
}

void addButtons(Node& window, Node& overlay, const Dialog& dialog) {
    const std::size_t count = dialog.buttons.size();
    std::vector<ButtonOptions> buttons;
    for (std::size_t i = 0; i < count; ++i) {
        const AlertButton& button = dialog.buttons[i];
        const auto press = [&overlay, action = button.action, tag = button.tag ? button.tag : static_cast<int>(i) + 1,
                            pressed = dialog.pressed, ok = dialog.ok, fail = dialog.fail, waits = false]() mutable {
            // Its answer closes the dialog: whoever presses on does not meet what lies below.
            const bool again = std::exchange(waits, action["action"].is(1));
            const Weak<Node> alert(again ? nullptr : &overlay);
            const auto close = [alert] {
                if (alert) alert.get()->remove();
            };
            if (pressed && !again) pressed(tag);
            executeAction(action, {.ok = ok, .fail = fail, .close = close});
        };
        const bool destroys = button.action["type"].is(buttonLook::kDanger), retreats = count == 2 && i == 1;
        buttons.push_back(
            {.look = destroys   ? Look::Danger
                     : retreats ? Look::Quiet
                                : Look::Main,
             .text = button.name,
             .clickCallback = press});
    }
    alert::addButtonRow(window, 60, std::move(buttons));
}

// What is asked while he hurries recruits in their lesson: the hand points at the first answer, and the question goes
// by itself once nobody is being recruited any more.
class RecruitGuide : public Node {
public:
    RecruitGuide(Node& dialog, const Window& window) {
        gqvGuideManager().clear();
        for (const auto& child : window.window->children())
            if (const auto* button = dynamic_cast<qvButton*>(child.get()); button && button != window.close) {
                add(newHand())->setPosition(button->position());
                break;
            }
        scope_.on(eventSys::NAME_QUENEDELDATA, [&dialog](const Value&) {
            if (QUEUE_DATA[gameSys::kBUILD_QUEUE_TYPE2].size() == 0) dialog.remove();
        });
    }

private:
    Scope scope_;
};

}  // namespace

qvAlertManager& gqvAlertManager() { return qvAlertManager::get(); }

void qvAlertManager::createAlert(
    const Value& message, const Reply& ok, const Reply& fail, const std::function<void()>& read) {
    if (!message.isRecord() || gqvSceneManager().afterChange([=, this] { createAlert(message, ok, fail, read); }))
        return;
    const Value type = message["type"];
    const int kind = type.isNumber() ? type.integer() : type.present() ? -1 : 0;
    if (!type.present() && !message["content"].present()) return;
    if (kind != 0 && read) read();
    switch (kind) {
        case 0:
            return createMessageDialog(message, ok, fail, read);
        case 1:
            return createAlertView1(message);
        case 2:
            return alert::createAlertView2(message);
        case 3:
            return alert::createAlertView3(message, ok, fail);
        case 4:
            return alert::createAlertView4(message);
        case 6:
            pushScreen("ResUseCtrl", message["shop_data"]);
            return;
        case 7:
        case 8:
            return alert::createAlertView7(message);
        case 9:
            return alert::createPopAlertView(message);
        case 10:
            return alert::createAlertView10(message);
        case 11:
            return alert::topNotificationBar(message);
        case 12:
            alert::shareView(message);
            return;
        case 13:
        case 14:
            return alert::createAlertView13(message, kind);
        case 20:
            return alert::addUnionAlertManager(message, ok, fail);
        default:
            break;
    }
}

void qvAlertManager::createMessageDialog(
    const Value& message, const Reply& ok, const Reply& fail, const std::function<void()>& read) {
    Dialog dialog{
        .title = message["title"].text(),
        .content = message["content"].text(),
        .time = message["time"].integer(),
        .closed = read,
        .ok = ok,
        .fail = fail};
    for (const Value& button : message["button"].rows()) {
        dialog.buttons.push_back({button["name"].text(), button, button["tag"].integer()});
    }
    if (dialog.buttons.empty()) dialog.buttons = {{message["name"].text(I18N("确定"))}};
    if (read) dialog.pressed = [read](int) { read(); };
    createAlertView0(std::move(dialog));
}

void qvAlertManager::createAlertMsgs(const Value& list, const Reply& ok, const Reply& fail) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!list.isList() || gqvSceneManager().afterChange([=, this] { createAlertMsgs(list, ok, fail); }) || !scene)
        return;
    for (std::size_t i = 0; i < list.size(); ++i)
        scene->run(seq(wait(0.1 * static_cast<double>(i)), call([this, message = list.at(i), ok, fail] {
                           createAlert(message, ok, fail);
                       })));
}

void qvAlertManager::confirm(std::string question, std::function<void()> whenYes) {
    const auto pressed = [whenYes = std::move(whenYes)](int tag) {
        if (tag == 1) whenYes();
    };
    createAlertView0({.content = std::move(question), .buttons = {{I18N("确定")}, {I18N("取消")}}, .pressed = pressed});
}

Node* qvAlertManager::createAlertView0(Dialog dialog) {
    Node* overlay = alert::addOverlay(dialog.place);
    if (!overlay) return nullptr;
    closeTip();  // it would lie above
    if (BaseCtrl* asks = gqvLayerManager().topLayer(); asks && !dialog.lasting) {
        if (dialog.pressed) dialog.pressed = asks->scope().wrap(std::move(dialog.pressed));
        if (dialog.closed) dialog.closed = asks->scope().wrap(std::move(dialog.closed));
    }
    Callback<> close;
    if (dialog.hasCloseBtn)
        close = [overlay, closed = dialog.closed] {
            overlay->remove();
            if (closed) closed();
        };
    std::unique_ptr<Node> content;
    if (!dialog.content.empty()) {
        auto text = qvdisplay::newRichText(
            {330, 0}, dialog.content, {.size = gameSys::fontSize18, .color = gameSys::darkColor});
        content_ = text.get();
        content = alert::scrolled(std::move(text));
    }
    // The window grows with what it has to say.
    constexpr float kWords = 142, kTime = 110;  // middle of the first, top of the second
    const bool counts = content && dialog.time > 0;
    const float below = kWords - (counts ? kTime : 92), above = (dialog.title.empty() ? 192 : 186) - kWords;
    const float more = content ? std::max(0.f, content->size().h - 2 * std::min(below, above)) : 0;
    const float height = 230 + more;
    const Window made = createWindow1(*overlay, {400, height}, {.callback = close});
    Node& window = *made.window;
    window.setAnchor({0.5f, 0.5f});
    window.setPosition(alert::middle());

    if (!dialog.title.empty())
        fit(*place(
                window, qvdisplay::newLabel2(dialog.title, gameSys::fontSize24, gameSys::darkColor),
                {200, height - 30}),
            330);
    if (content) place(window, std::move(content), {200, kWords + more / 2});
    if (counts) addCountdown(window, dialog.time, kTime);
    addButtons(window, *overlay, dialog);
    if (!dialog.buttons.empty() && !dialog.guideAlert &&
        std::exchange(gqvGuideManager().kGUIDE_RECRUIT_ARMY_ALERT_STATUS, false))
        window.add<RecruitGuide>(*overlay, made);
    return overlay;
}

void qvAlertManager::updateContentLabelMethod(std::string_view content) {
    if (content_) content_.get()->setString(content);
}

void qvAlertManager::createAlertView1(const Value& messageOrText, double seconds) {
    if (gqvSceneManager().afterChange([=, this] { createAlertView1(messageOrText, seconds); })) return;
    alert::showToast(messageOrText.isRecord() ? messageOrText["content"] : messageOrText, seconds);
}

}  // namespace qv
