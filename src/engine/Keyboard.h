// Typed text goes to one place at a time: the text field that is being edited. The window feeds it; tests type here.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "base/Single.h"
#include "engine/Geometry.h"

namespace qv {

enum class EditKey : std::uint8_t { Erase, EraseNext, Left, Right, Home, End, Return, Next, SelectAll, Copy, Cut };

// What the field that is being edited wants to hear. `composed` is text that an input method still works on: to be
// shown, but not yet part of the field's text; an empty one ends it.
struct Typing {
    std::function<void(std::string_view)> typed{};  // committed, pasted text too
    std::function<void(std::string_view)> composed{};
    std::function<void(EditKey, bool extendsSelection)> pressed{};
    std::function<void()> closed{};  // somebody else types now, or the player put the keyboard away
};

class Keyboard : public Single<Keyboard> {
public:
    int open(Typing, const Rect& place);  // the input method shows its choices beside `place`, in screen points
    void close(int typing);
    bool isOpen() const { return id_ != 0; }
    int typing() const { return id_; }  // another number for every field that is opened
    const Rect& place() const { return place_; }

    void copy(std::string text) { copied_ = std::move(text); }  // to the clipboard of the device
    std::string takeCopied() { return std::exchange(copied_, {}); }

    std::function<void()> onBack;  // the device's back key or Escape, when it is let go

    // From the window, or from a test
    void type(std::string_view);
    void compose(std::string_view);
    void press(EditKey, bool extendsSelection = false);
    void back();

private:
    int id_ = 0, lastId_ = 0;
    Typing typing_;
    Rect place_;
    std::string copied_;
};

}  // namespace qv
