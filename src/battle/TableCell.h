// One cell of a table that is written as text, read word by word. What nobody can read becomes a fault
// that names its place; reading goes on.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace qv::fight {

std::string_view trimmed(std::string_view);
std::vector<std::string_view> split(std::string_view text, char by);

template <class T>
struct Word {
    std::string_view text;
    T meaning;
};

class TableCell {
public:
    TableCell(std::string_view text, std::string place, std::vector<std::string>& faults)
        : rest_(trimmed(text)), place_(std::move(place)), faults_(faults) {}
    ~TableCell() {
        if (more()) fault();
    }
    TableCell(const TableCell&) = delete;
    TableCell& operator=(const TableCell&) = delete;

    bool more() const { return !rest_.empty(); }
    bool isNumber() const { return more() && std::string_view("-.0123456789").find(rest_.front()) != rest_.npos; }

    bool take(std::string_view sign);  // passes over it when it comes next
    double number();
    double numberOr(double otherwise) { return isNumber() ? number() : otherwise; }
    std::string_view word();  // up to the next blank
    std::string_view name();  // the letters that come next
    char letter();            // a single small one

    template <class T, std::size_t N>
    T one(const Word<T> (&words)[N]) {
        const std::string_view rest = rest_, next = name();
        for (const Word<T>& word : words)
            if (word.text == next) return word.meaning;
        rest_ = rest;
        fault();
        return words[0].meaning;
    }
    void fault();

private:
    std::string_view rest_;
    std::string place_;
    std::vector<std::string>& faults_;
};

}  // namespace qv::fight
