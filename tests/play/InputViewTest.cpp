#include <doctest/doctest.h>

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/InputView.h"
#include "app/parts/TextField.h"
#include "engine/Keyboard.h"
#include "kit/qvButton.h"
#include "play/AtOnce.h"
#include "play/Player.h"

using namespace qv;

namespace {

struct Typist {
    Player player{Player::At::EmptyScene};
    Node& asks = *gqvSceneManager().getCurScene()->add<Node>();
    std::string got = "nothing";
    int times = 0;

    InputView* open(InputOptions options = {}) {
        auto* view = InputView::show(
            asks,
            [this](const std::string& text) {
                got = text;
                ++times;
            },
            std::move(options));
        view->openKeyboard();
        return view;
    }
    void type(std::string_view text) { player.type(text); }
    void press(EditKey key) { player.press(key); }
};

}  // namespace

TEST_CASE("a text is handed over once, cut to its limit, without special spaces") {
    const struct {
        const char* typed;
        const char* got;
        bool atOnce;  // without the return key
        bool warned;
    } cases[] = {
        {"一二三四五六七八", "一二三四五六七八", false, false},
        {"一二三四五六七八九", "一二三四五六七八", true, true},
        {"一二\u2006三四\u2006五六七八", "一二三四五六七八", false, false},
        {"pasted\n", "pasted", true, false},
        {"两\n行\t字", "两 行 字", false, false},
        {"", "", false, false},
    };
    for (const auto& [typed, got, atOnce, warned] : cases) {
        CAPTURE(typed);
        Typist typist;
        typist.open({.maxlength = 8});
        typist.type(typed);
        CHECK((typist.times == 1) == atOnce);
        typist.press(EditKey::Return);
        CHECK(typist.got == got);
        CHECK(typist.times == 1);
        CHECK(typist.player.sees("最大输入字数") == warned);
    }
}

TEST_CASE("a touch outside the bar closes it and hands over what was typed") {
    for (const auto& [typed, got] : {std::pair{"er", "older"}, std::pair{"", "nothing"}}) {
        Typist typist;
        const Weak<InputView> view = typist.open({.text = "old"});
        typist.type(typed);
        typist.player.tap({1010, 600});
        CHECK(view);
        typist.player.tap({500, 300});
        CHECK_FALSE(view);
        CHECK(typist.got == got);
    }
}

TEST_CASE("a touch beside the bar presses nothing but the button that sends these words") {
    Player player{Player::At::EmptyScene};
    Node& page = *gqvSceneManager().getCurScene();
    constexpr Vec2 kField{500, 300}, kSend{700, 300}, kOther{300, 300};
    std::string sent;
    int others = 0;
    auto* field = page.add<TextField>(kField, fieldLook({200, 50}), TextFieldOptions{});
    field->sentBy(page.add<qvButton>(kSend, ButtonOptions{.clickCallback = [&] { sent += field->text() + "|"; }}));
    page.add<qvButton>(kOther, ButtonOptions{.clickCallback = [&] { ++others; }});
    player.wait(1);
    player.tap(kField);
    player.type("one");
    player.tap(kOther);
    CHECK(others == 0);
    CHECK(field->text() == "one");
    player.tap(kField);
    player.type(" two");
    pressAgain(player, kSend, 2, 0.1);
    CHECK(sent == "one two|");
    CHECK_FALSE(Keyboard::get().isOpen());
    player.wait(1);
    player.tap(kField);
    page.add<qvButton>(kSend, ButtonOptions{.clickCallback = [&] { ++others; }});  // something has come over it
    player.tap(kSend);
    CHECK(others == 0);
    CHECK(sent == "one two|");
}

TEST_CASE("a double tap on a field opens the bar and leaves it open") {
    Player player{Player::At::EmptyScene};
    constexpr Vec2 kField{500, 300};
    gqvSceneManager().getCurScene()->add<TextField>(kField, fieldLook({200, 50}), TextFieldOptions{});
    player.wait(1);
    pressAgain(player, kField, 2, 0.1);
    CHECK(Keyboard::get().isOpen());
}

TEST_CASE("the bar closes with whoever has opened it, and hands nothing over") {
    Typist typist;
    const Weak<InputView> view = typist.open();
    typist.type("late");
    typist.asks.remove();
    typist.player.wait(0.1);
    CHECK_FALSE(view);
    CHECK(typist.times == 0);
}
