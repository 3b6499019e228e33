#include "engine/EditBox.h"

#include <algorithm>

#include "base/Utf8.h"
#include "engine/Label.h"
#include "engine/Sprite.h"

namespace qv {
namespace {

constexpr Colour kSelected{92, 148, 214, 110};
constexpr double kBlink = 0.5;

void tell(const std::function<void()>& listener) {
    if (const auto call = listener) call();  // by a copy: it may remove the box
}

ColourBox* mark(Node& line, Colour colour) {
    auto* box = line.add<ColourBox>(colour, Size{2, 2});
    box->setVisible(false);
    return box;
}

}  // namespace

EditBox::EditBox(Size size, EditBoxOptions options) : options_(std::move(options)) {
    setSize(size);
    setAnchor({0.5f, 0.5f});
    line_ = add<Clip>(size)->add<Node>();
    selection_ = mark(*line_, kSelected);
    label_ = line_->add<Label>("", TextStyle{.size = options_.fontSize, .colour = options_.colour});
    hintLabel_ = line_->add<Label>("", TextStyle{.size = options_.fontSize, .colour = options_.hintColour});
    for (Label* label : {label_, hintLabel_}) {
        label->setAnchor({0, 0.5f});
        label->setPosition({0, size.h / 2});
    }
    underline_ = mark(*line_, options_.colour);
    cursor_ = mark(*line_, options_.colour);
    setHint(options_.hint);

    const auto inside = [this](const Touch& touch) {
        return Rect{0, 0, this->size().w, this->size().h}.contains(fromScreen(touch.at));
    };
    onTouch(
        {.began = inside,
         .moved =
             [this](const Touch& touch) {
                 if (isOpen()) moveTo(placeAt(touch.at), true);
             },
         .ended =
             [this, inside](const Touch& touch) {
                 if (isOpen() || !inside(touch)) return;
                 open();
                 moveTo(placeAt(touch.at), false);
             }});
}

void EditBox::setText(std::string_view text) {
    text_ = repairUtf8(std::string(text));
    caret_ = start_ = text_.size();
    redraw();
}

void EditBox::setHint(std::string_view hint) {
    hint_ = hint;
    hintLabel_->setText(hint_);
    redraw();
}

void EditBox::setPassword(bool password) {
    options_.password = password;
    redraw();
}

void EditBox::open() {
    if (isOpen() || !running()) return;
    typing_ = Keyboard::get().open(
        {.typed = [this](std::string_view text) { typed(text); },
         .composed =
             [this](std::string_view text) {
                 composed_ = repairUtf8(std::string(text));
                 redraw();
             },
         .pressed = [this](EditKey key, bool extends) { pressed(key, extends); },
         .closed =
             [this] {
                 typing_ = 0;
                 composed_.clear();
                 start_ = caret_;
                 redraw();
                 tell(options_.ended);
             }},
        screenBox());
    redraw();
    tell(options_.began);
}

void EditBox::close() {
    if (isOpen()) Keyboard::get().close(typing_);
}

void EditBox::onExit() { close(); }

void EditBox::typed(std::string_view text) {
    composed_.clear();
    const std::string whole = repairUtf8(std::string(text));
    const auto [first, last] = std::minmax({caret_, start_});
    const std::size_t kept = utf8Charlen(text_) - utf8Charlen(std::string_view(text_).substr(first, last - first));
    const std::size_t room = options_.maxLength > kept ? options_.maxLength - kept : 0;
    replaceSelection(options_.maxLength == 0 ? whole : getSubUtf8Str(whole, room));
}

void EditBox::replaceSelection(std::string_view text) {
    const auto [first, last] = std::minmax({caret_, start_});
    const bool changes = first != last || !text.empty();
    text_.replace(first, last - first, text);
    caret_ = start_ = first + text.size();
    redraw();
    if (changes) tell(options_.changed);
}

void EditBox::pressed(EditKey key, bool extends) {
    const auto [first, last] = std::minmax({caret_, start_});
    const bool selected = first != last;
    switch (key) {
        case EditKey::Erase:
            if (!selected) start_ = before(caret_);
            return replaceSelection({});
        case EditKey::EraseNext:
            if (!selected) start_ = after(caret_);
            return replaceSelection({});
        case EditKey::Left:
            return moveTo(selected && !extends ? first : before(caret_), extends);
        case EditKey::Right:
            return moveTo(selected && !extends ? last : after(caret_), extends);
        case EditKey::Home:
            return moveTo(0, extends);
        case EditKey::End:
            return moveTo(text_.size(), extends);
        case EditKey::SelectAll:
            start_ = 0;
            return moveTo(text_.size(), true);
        case EditKey::Copy:
        case EditKey::Cut:
            if (!selected || options_.password) return;
            Keyboard::get().copy(text_.substr(first, last - first));
            if (key == EditKey::Cut) replaceSelection({});
            return;
        case EditKey::Next:
            if (EditBox* next = next_.get()) next->open();
            return;
        case EditKey::Return: {
            const Weak<EditBox> self = this;
            tell(options_.returned);
            if (self) close();
            return;
        }
    }
}

void EditBox::moveTo(std::size_t at, bool extends) {
    caret_ = at;
    if (!extends) start_ = at;
    redraw();
}

std::size_t EditBox::before(std::size_t at) const {
    if (at == 0) return 0;
    do --at;
    while (at > 0 && (text_[at] & 0xC0) == 0x80);
    return at;
}

std::size_t EditBox::after(std::size_t at) const {
    if (at >= text_.size()) return text_.size();
    do ++at;
    while (at < text_.size() && (text_[at] & 0xC0) == 0x80);
    return at;
}

std::string EditBox::shownAs(std::string_view part) const {
    std::string shown;
    for (const auto& [code, bytes] : Characters(part))
        shown += options_.password ? "●" : code == '\n' ? " " : std::string(bytes);
    return shown;
}

float EditBox::widthOf(std::string_view part) const { return textSize(shownAs(part), label_->style()).w; }

std::size_t EditBox::placeAt(Vec2 screen) const {
    const float x = fromScreen(screen).x + scrolled_;
    const TextLayout layout = layOutText(shownAs(text_), label_->style());
    const auto& characters = layout.characters;
    std::size_t at = 0, shown = 0, i = 0;  // bytes of the text and of what is shown for it; the character there
    const auto left = [&] { return i < characters.size() ? characters[i].pen.x : layout.size.w; };
    while (at < text_.size()) {
        const std::size_t next = after(at);
        shown += shownAs(std::string_view(text_).substr(at, next - at)).size();
        const float from = left();
        while (i < characters.size() && characters[i].at < shown) ++i;
        if (x < (from + left()) / 2) break;
        at = next;
    }
    return at;
}

void EditBox::redraw() {
    const std::string_view text = text_;
    const bool selects = caret_ != start_;
    const auto [first, last] = std::minmax({caret_, start_});
    label_->setText(shownAs(text.substr(0, caret_)) + composed_ + shownAs(text.substr(caret_)));
    hintLabel_->setVisible(text_.empty() && composed_.empty());

    const float caret = widthOf(text.substr(0, caret_)), composed = textSize(composed_, label_->style()).w;
    const float height = std::min(size().h, options_.fontSize * 1.3f), bottom = (size().h - height) / 2;
    const auto place = [](ColourBox* box, bool visible, const Rect& area) {
        box->setVisible(visible);
        box->setPosition({area.x, area.y});
        box->setSize({area.w, area.h});
    };
    place(underline_, !composed_.empty(), {caret, bottom, composed, 1.5f});
    const float left = widthOf(text.substr(0, first));
    place(selection_, isOpen() && selects, {left, bottom, widthOf(text.substr(0, last)) - left, height});
    place(cursor_, isOpen(), {caret + composed, bottom, 2, height});
    cursor_->stopActions();
    if (isOpen()) cursor_->run(forever(seq(wait(kBlink), hide(), wait(kBlink), show())));

    // The caret stays in sight, and no room is left empty behind the text.
    const float end = label_->size().w + 2, at = caret + composed + 2;
    if (!isOpen()) scrolled_ = 0;
    scrolled_ = std::clamp(scrolled_, std::max(0.0f, at - size().w), std::max(0.0f, caret + composed));
    scrolled_ = std::clamp(scrolled_, 0.0f, std::max(0.0f, end - size().w));
    line_->setPosition({-scrolled_, 0});
}

}  // namespace qv
