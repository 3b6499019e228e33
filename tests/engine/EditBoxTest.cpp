#include <doctest/doctest.h>

#include "engine/EditBox.h"
#include "engine/Stage.h"

using namespace qv;

namespace {

struct Desk {
    std::string told;
    Keyboard keyboard;
    Stage stage{{1136, 640}};

    EditBox* box(EditBoxOptions options = {}, Vec2 place = {200, 100}) {
        options.began = [this] { told += "began "; };
        options.changed = [this] { told += "changed "; };
        options.returned = [this] { told += "returned "; };
        options.ended = [this] { told += "ended "; };
        auto* box = stage.root().add<EditBox>(Size{200, 30}, std::move(options));
        box->setPosition(place);
        return box;
    }
    void tap(Vec2 at) {
        stage.touchBegan(1, at);
        stage.touchEnded(1, at);
    }
};

}  // namespace

TEST_CASE("a box is edited from a tap to the return key") {
    Desk desk;
    EditBox* box = desk.box();
    desk.keyboard.type("lost");
    desk.tap({200, 100});
    desk.keyboard.compose("ni hao");
    CHECK(box->text().empty());
    desk.keyboard.type("你好");
    desk.keyboard.press(EditKey::Return);
    desk.keyboard.type("lost");
    CHECK(box->text() == "你好");
    CHECK(desk.told == "began changed returned ended ");
}

TEST_CASE("keys move by characters and replace what is selected") {
    Desk desk;
    EditBox* box = desk.box();
    box->setText("城墙a");
    box->open();
    const auto press = [&](std::initializer_list<EditKey> keys, bool extends = false) {
        for (const EditKey key : keys) desk.keyboard.press(key, extends);
    };
    press({EditKey::Left, EditKey::Left, EditKey::Erase});
    CHECK(box->text() == "墙a");
    press({EditKey::EraseNext});
    CHECK(box->text() == "a");
    press({EditKey::SelectAll, EditKey::Copy});
    desk.keyboard.type("兵营");
    CHECK(box->text() == "兵营");
    CHECK(desk.keyboard.takeCopied() == "a");
    press({EditKey::Left}, true);
    press({EditKey::Cut});
    CHECK(box->text() == "兵");
    press({EditKey::Home, EditKey::Left, EditKey::Erase});
    desk.keyboard.type("骑");
    CHECK(box->text() == "骑兵");
}

TEST_CASE("only typing has a limit, and a password cannot be copied") {
    Desk desk;
    EditBox* box = desk.box({.maxLength = 3, .password = true});
    box->setText("handed out");
    CHECK(box->text() == "handed out");
    box->open();
    desk.keyboard.type("x");
    CHECK(box->text() == "handed out");
    desk.keyboard.press(EditKey::SelectAll);
    desk.keyboard.press(EditKey::Copy);
    CHECK(desk.keyboard.takeCopied().empty());
    desk.keyboard.type("一二三四");
    CHECK(box->text() == "一二三");
}

TEST_CASE("one box is edited at a time, and none that has left the screen") {
    Desk desk;
    EditBox *name = desk.box(), *password = desk.box({}, {200, 200});
    name->setNext(password);
    name->open();
    desk.keyboard.press(EditKey::Next);
    CHECK_FALSE(name->isOpen());
    desk.keyboard.type("p");
    CHECK(password->text() == "p");
    password->remove();
    CHECK_FALSE(desk.keyboard.isOpen());
}
