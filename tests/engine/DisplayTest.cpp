#include <SDL.h>
#include <doctest/doctest.h>

#include <cmath>
#include <string>

#include "engine/EditBox.h"
#include "engine/Engine.h"

using namespace qv;

namespace {

void push(SDL_Event event) { SDL_PushEvent(&event); }

}  // namespace

TEST_CASE("what happens to the window reaches the scene as touches and typed text") {
    const ManualClock clock;
    Engine engine(clock, {.show = Show::OffScreen, .width = 568, .height = 320});
    auto* field = engine.stage.root().add<EditBox>(Size{400, 40});
    field->setPosition({300, 600});
    Node* witness = engine.stage.root().add<Node>();
    Vec2 from, to;
    witness->onTouch({.swallow = false, .ended = [&](const Touch& touch) { from = touch.start, to = touch.at; }});

    push({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = 150, .y = 20}});
    push({.motion = {.type = SDL_MOUSEMOTION, .state = SDL_BUTTON_LMASK, .x = 160, .y = 20}});
    push({.button = {.type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT, .x = 160, .y = 20}});
    engine.frame();
    CHECK(from == Vec2{300, 600});  // counted from the lower left, in design units
    CHECK(to == Vec2{320, 600});
    CHECK(field->isOpen());

    // An input method composes a long sentence and commits it in pieces.
    const std::string sentence = "云中守将率三千铁骑夜渡寒江";
    push({.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(sentence.c_str())}});
    engine.frame();
    CHECK(field->text().empty());
    for (const std::string& piece : {sentence.substr(0, 30), sentence.substr(30)}) {
        SDL_Event event{.text = {.type = SDL_TEXTINPUT}};
        SDL_strlcpy(event.text.text, piece.c_str(), sizeof event.text.text);
        push(event);
    }
    push({.key = {.type = SDL_KEYDOWN, .keysym = {.sym = SDLK_BACKSPACE}}});
    engine.frame();
    CHECK(field->text() == sentence.substr(0, sentence.size() - 3));

    push({.type = SDL_QUIT});
    CHECK_FALSE(engine.frame());
}

TEST_CASE(
    "the view takes the screen's shape; beyond the widest and the highest there is room where nothing can be touched") {
    CHECK(viewFor(1136, 640) == Size{1136, 640});
    CHECK(viewFor(1280, 640) == Size{1280, 640});
    CHECK(viewFor(2400, 1000) == Size{1424, 640});
    CHECK(viewFor(1200, 900) == Size{1136, 852});
    CHECK(viewFor(900, 1200) == Size{1136, 852});

    const ManualClock clock;
    Engine engine(clock, {.show = Show::OffScreen, .width = 900, .height = 320});
    CHECK(engine.stage.view() == Size{1424, 640});
    std::string touched;
    engine.stage.root().onTouch({.began = [&touched](const Touch& touch) {
        touched += std::to_string(std::lround(touch.at.x)) + " ";
        return true;
    }});
    for (const int x : {50, 95, 805, 850}) {
        push({.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .x = x, .y = 160}});
        push({.button = {.type = SDL_MOUSEBUTTONUP, .button = SDL_BUTTON_LEFT, .x = x, .y = 160}});
    }
    engine.frame();
    CHECK(touched == "2 1422 ");
}

TEST_CASE("a scene takes the shape that the player has given the window meanwhile") {
    const ManualClock clock;
    Engine engine(clock, {.show = Show::OffScreen});
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 1280, 640);
    engine.frame();
    CHECK(engine.stage.view() == Size{1136, 640});
    engine.stage.takeShape();
    engine.frame();
    CHECK(engine.stage.view() == Size{1280, 640});
    CHECK(engine.window->place().w == 1280);
}

TEST_CASE("after the machine has slept the game is told that its player is back") {
    ManualClock clock;
    Engine engine(clock, {.show = Show::OffScreen, .width = 568, .height = 320});
    int back = 0;
    engine.loop.events.on(kToForeground, [&back](const Value&) { ++back; });
    for (const double passed : {0.1, 2.0, 3600.0, 0.1}) {
        clock.advance(passed);
        engine.frame();
    }
    CHECK(back == 1);
}
