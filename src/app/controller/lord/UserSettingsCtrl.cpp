#include "app/controller/lord/UserSettingsCtrl.h"

#include "app/controller/lord/Heading.h"
#include "app/navigation/Leaving.h"
#include "app/navigation/Screens.h"
#include "app/parts/TextField.h"
#include "app/player/PlayerTables.h"
#include "app/sound/qvSoundManager.h"
#include "base/Log.h"
#include "base/Settings.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{500, 505}, kSection{470, 128};
constexpr float kHead = 36, kSecondBox = 245;

// Ticked or not; the words beside the box belong to it.
void addSwitch(Node& section, float left, const std::string& text, bool on, const Callback<bool>& turned = {}) {
    constexpr Size kTouch{215, 60};
    constexpr float kBox = 55;
    const auto turn = [turned](qvButton& button) {
        Node* tick = button.child("tick");
        tick->setVisible(!tick->visible());
        turned(tick->visible());
    };
    auto* button = section.add<qvButton>(
        Vec2{left + kTouch.w / 2, (kSection.h - kHead) / 2},
        ButtonOptions{.size = kTouch, .isScale = false, .clickCallback = turn});
    const Vec2 middle{kBox / 2, kTouch.h / 2};
    place(*button, qvdisplay::createScale9Back4({kBox - 6, kBox - 6}), middle);
    place(*button, qvdisplay::createWindowFrame(2, {kBox, kBox}), middle);
    auto* tick = place(*button, std::make_unique<Sprite>("home/checked.png"), middle);
    tick->setName("tick");
    tick->setVisible(on);
    place(*button, qvdisplay::newLabel2(text, gameSys::fontSize20), {kBox + 10, middle.y}, kByLeft);
}

bool opensLog(const std::string& code, const std::string& typed) { return !code.empty() && typed == code; }

}  // namespace

UserSettingsCtrl::UserSettingsCtrl() : PopCtrl("UserSettingsCtrl", {.size = kWindow}) {
    Node& content = *setBackGroundType(1, {}).content;
    float top = kWindow.h - 16;
    const auto section = [&](const char* title) -> Node& {
        Node& made = addSection(content, I18N(title), top);
        top -= kSection.h + 8;
        return made;
    };
    addSound(section("音乐设置"));
    addNotices(section("消息推送"));
    if (!SYSTEM_DATA["gift_code_disable"].is(1)) addGifts(section("礼品包"));
    content.add<qvButton>(
        Vec2{kWindow.w / 2, 40},
        ButtonOptions{.look = Look::Danger, .text = I18N("注 销"), .clickCallback = [] { logoutGame(); }});
}

Node& UserSettingsCtrl::addSection(Node& content, const std::string& title, float top) {
    auto* back = place(content, qvdisplay::createScale9Back2(kSection), {kWindow.w / 2, top}, kByTop);
    place(*back, heading({kSection.w, kHead}, title), {kSection.w / 2, kSection.h}, kByTop);
    return *back;
}

void UserSettingsCtrl::addSound(Node& section) {
    auto& sound = gqvSoundManager();
    addSwitch(section, 20, I18N("游戏音乐"), sound.getMusicSwitch(), [](bool on) {
        gqvSoundManager().saveMusicSwitch(on);
        on ? gqvSoundManager().playMainMusic() : gqvSoundManager().pauseMusic();
    });
    addSwitch(section, kSecondBox, I18N("游戏音效"), sound.getEffectSwitch(), [](bool on) {
        gqvSoundManager().saveEffectSwitch(on);
    });
}

// They can be set, but so far nothing sends such notices.
void UserSettingsCtrl::addNotices(Node& section) {
    addSwitch(section, 20, I18N("世界Boss推送"), false);
    addSwitch(section, kSecondBox, I18N("科举考试推送"), false);
}

void UserSettingsCtrl::addGifts(Node& section) {
    const float y = (kSection.h - kHead) / 2;
    code_ = section.add<TextField>(
        Vec2{178, y}, fieldLook(Size{316, 52}, gameSys::fontSize20), TextFieldOptions{.hint = I18N("请输入礼包码")});
    code_->sentBy(section.add<qvButton>(
        Vec2{402, y}, ButtonOptions{.text = I18N("领 取"), .clickCallback = [this] { redeem(); }}));
}

void UserSettingsCtrl::redeem() {
    const std::string code = code_->untouched() ? I18N("请输入礼包码") : code_->text();
    if (opensLog(settings().errorLogCode, code))
        pushScreen("WarShowErrorLogCtrl", std::string(kErrorLogFile));
    else if (opensLog(settings().debugLogCode, code))
        pushScreen("WarShowErrorLogCtrl", std::string(kDebugLogFile));
    else
        act(serverApi::get_gifts, Value{{"cardno", code}});
}

}  // namespace qv
