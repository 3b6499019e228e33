// UTF-8 texts by characters. Texts from outside may hold broken bytes: each counts as one "?".
#pragma once

#include <cstddef>
#include <iterator>
#include <string>
#include <string_view>

namespace qv {

// for (auto [code, bytes] : Characters(text))
class Characters {
public:
    struct Character {
        char32_t code = 0;
        std::string_view bytes;
    };

    class Iterator {
    public:
        using iterator_category = std::input_iterator_tag;
        using value_type = Character;
        using difference_type = std::ptrdiff_t;
        using pointer = const Character*;
        using reference = const Character&;

        explicit Iterator(std::string_view rest) : rest_(rest) { read(); }
        const Character& operator*() const { return now_; }
        const Character* operator->() const { return &now_; }
        Iterator& operator++() {
            rest_.remove_prefix(now_.bytes.size());
            read();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(const Iterator& other) const { return rest_.size() == other.rest_.size(); }

    private:
        void read();

        std::string_view rest_;
        Character now_;
    };

    explicit Characters(std::string_view text) : text_(text) {}
    Iterator begin() const { return Iterator(text_); }
    Iterator end() const { return Iterator(text_.substr(text_.size())); }

private:
    std::string_view text_;
};

std::string repairUtf8(std::string text);  // broken bytes become "?"; whatever enters a label went through here

std::size_t utf8Charlen(std::string_view text);  // number of characters

// Characters first to last, both counted from 1. Empty when last lies beyond the end.
std::string utf8Sub(std::string_view text, int first, int last);

std::string getSubUtf8Str(std::string_view text, std::size_t characters);  // cut to that many

// Marks that belong over the letter before them, and characters that only steer the layout: neither has a place of its
// own.
bool takesNoRoom(char32_t code);

}  // namespace qv
