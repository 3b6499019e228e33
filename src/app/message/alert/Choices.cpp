#include "app/message/alert/Choices.h"

#include <algorithm>

#include "app/message/alert/AlertParts.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/ServerAction.h"
#include "constant/I18N.h"
#include "engine/Stage.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/face/UnionLogo.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv::alert {

namespace {

constexpr int kLockedChoice = 4;

// Ends one message and no other, whatever stands there by then.
std::function<void()> closing(Node* message) {
    return [message = Weak<Node>(message)] {
        if (message) message.get()->remove();
    };
}

Node& centred(const Window& window) {
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition(middle());
    return *window.window;
}

}  // namespace

void createAlertView3(const Value& message, const Reply& ok, const Reply& fail, const std::function<void()>& callback) {
    Node* overlay = addOverlay("msgnode3", 127);
    if (!overlay) return;
    if (callback) callback();
    const auto close = [question = Weak<Node>(overlay), callback] {
        if (!question || question.get()->removed()) return;
        question.get()->remove();
        if (callback) callback();
    };
    auto list = createButtonList(
        message["button"], {.field = "title", .height = 54, .clicked = [=](qvButton&, const Value& choice) {
                                if (choice["type"].is(kLockedChoice))
                                    return gqvAlertManager().createAlertView1(I18N("当前关卡未解锁"));
                                if (!choice["action"].present() || !choice["url"].present()) return close();
                                executeAction(choice, {.ok = ok, .fail = fail, .close = close});
                            }});
    for (const auto& child : list->children())
        if (auto* button = dynamic_cast<qvButton*>(child.get()); button && button->getData()["type"].is(kLockedChoice))
            button->setScale9SpriteDarkNode(true);

    list = scrolled(std::move(list));
    auto question = qvdisplay::newRichText({340, 0}, message["title"].text(), {.size = gameSys::fontSize24});
    const Size size{497, list->size().h + 170 + std::max(0.f, question->size().h - 64)};
    Node& window = centred(createWindow1(*overlay, size, {.callback = close}));
    auto* face = window.add<FaceButton>(message["face"], FaceOptions{.noTips = true});
    face->setAnchor({0, 0});
    face->setPosition({25, size.h - face->size().h - 25});
    place(window, std::move(question), {130, size.h - 30}, kByTopLeft);
    window.add(std::move(list))->setPosition({size.w / 2, 40});
}

void createAlertView10(const Value& message) {
    Node* overlay = addOverlay("");
    if (!overlay) return;
    auto text =
        qvdisplay::newRichText({316, 0}, message["title"].text(), {.size = gameSys::fontSize18, .verticalSpace = 2});
    constexpr float kButtons = 77.5f, kEdge = 12.5f;
    const float words = std::max(95.f, text->size().h), line = kButtons + words / 2;
    Node* plate = overlay->add(bannerPlate(kButtons + words + kEdge));
    plate->setPosition(middle());
    auto* face = place<FaceButton>(*plate, {376, line}, kByRight, message["face"], FaceOptions{.noTips = true});
    face->passOpacity(true);
    place(*plate, std::move(text), {406, line}, kByLeft);

    Value records = message["button"];
    if (records.size() == 0) records = Value::list({Value{{"name", I18N("确定")}}});
    std::vector<ButtonOptions> buttons;
    for (std::size_t i = 0; i < records.size(); ++i) {
        const auto press = [close = closing(overlay), record = records.at(i), face = message["face"]] {
            executeAction(record, {.data = face.present() ? face : Value::record()});
            close();
        };
        const bool second = records.size() == 2 && i == 1;
        buttons.push_back(
            {.look = second ? Look::Quiet : Look::Main,
             .text = records.at(i)["name"].text(),
             .fontname = std::string(gameSys::fontName_FZHuPo),
             .offset = {0, 3},
             .clickCallback = press});
    }
    addButtonRow(*plate, 40, std::move(buttons));
    plate->setOpacity(0);
    plate->run(fadeIn(0.4));
}

Node* shareView(const Value& message) {
    Node* overlay = message.present() ? addOverlay("msgnode1") : nullptr;
    if (!overlay) return nullptr;
    const auto close = closing(overlay);
    const Value records = message["button"];
    auto list = scrolled(createButtonList(
        records, {.clicked = [close](qvButton&, const Value& record) { executeAction(record, {.close = close}); }}));
    auto question = qvdisplay::newRichText({340, 0}, message["content"].text(), {.size = gameSys::fontSize24});
    const float room = 155 + 80 * static_cast<float>(std::min<std::size_t>(records.size(), 6));  // more are scrolled
    const Size size{505, std::max(room, list->size().h + 100 + question->size().h)};
    Node& window = centred(createWindow1(*overlay, size, {.callback = close}));
    place(window, std::move(question), {size.w / 2, size.h - 50}, kByTop);
    window.add(std::move(list))->setPosition({size.w / 2, 40});
    return overlay;
}

void addUnionAlertManager(const Value& message, const Reply& ok, const Reply& fail) {
    Node* layer = addLayer(99999);
    if (!layer) return;
    const Value content = message["content"], records = content["btn"];
    constexpr float kLeft = 150, kBetween = 112, kOther = 351;  // what is no button's place
    const auto places = static_cast<float>(std::max<std::size_t>(records.size(), 2));
    const Size size{kOther + kBetween * places, 120};
    Node* bar = place(*layer, messagePlate(size), {Stage::get().view().w / 2, 120}, kByBottom);
    const auto close = closing(layer);
    bar->add<qvButton>(Vec2{size.w, size.h}, ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = close});
    place<UnionLogo>(*bar, {75, 60}, kByMiddle, content["ico"]["flag"], content["ico"]["logo"]);
    const float firstButton = size.w - 80, last = firstButton - kBetween * (static_cast<float>(records.size()) - 1);
    const float room = last - 58 - kLeft;
    fit(*place(
            *bar, qvdisplay::newLabel(content["title"], gameSys::fontSize18, gameSys::yellowColor), {kLeft, 80},
            kByLeft),
        room);
    place(
        *bar,
        qvdisplay::newRichText(
            {room, 56}, RichText::plain(content["info"].text()), {.size = gameSys::fontSize18, .outline = 0}),
        {kLeft, 40}, kByLeft);
    for (std::size_t i = 0; i < records.size(); ++i)
        bar->add<qvButton>(
            Vec2{firstButton - kBetween * static_cast<float>(i), 60},
            ButtonOptions{
                .look = i == 0 ? Look::Main : Look::Quiet,
                .text = records.at(i)["name"].text(),
                .clickCallback = [=, record = records.at(i)] {
                    executeAction(record, {.ok = ok, .fail = fail, .close = close});
                }});
}

}  // namespace qv::alert
