#include "app/controller/library/Books.h"

#include <algorithm>

#include "constant/gameSys.h"
#include "kit/Colouring.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

void Books::take(const Value& data) {
    books_.clear();
    for (const Value& book : data["magic"].rows()) {
        const double left = book["remain_cd"].num();
        books_.push_back({book, left > 0 ? Countdown(left) : Countdown()});
    }
}

bool Books::rested() {
    return std::ranges::count_if(books_, [](Book& book) { return book.rest.ended(); }) > 0;
}

std::size_t Books::beside(std::size_t number, int by) const {
    if (by < 0) return number > 0 ? number - 1 : 0;
    return std::min(number + 1, books_.size() - 1);
}

Value Books::record(std::size_t number) const {
    Value record = books_[number].record.copy();
    if (record["remain_cd"].present()) record.set("remain_cd", books_[number].rest.left());
    return record;
}

std::unique_ptr<Node> Books::face(std::size_t number) const {
    const Value record = books_[number].record;
    auto face = std::make_unique<FaceButton>(record, FaceOptions{.noTips = true, .noBox = true, .touchStatus = false});
    if (record["light"].is(0)) qvdisplay::lockNode(*face);
    return face;
}

std::unique_ptr<Node> Books::rest(std::size_t number) const {
    if (books_[number].rest.over()) return nullptr;
    auto text = qvdisplay::newLabel2("", gameSys::fontSize18, gameSys::redColor);
    everySecond(
        *text, [text = text.get(), left = books_[number].rest] { text->setText(qvdisplay::formatTime(left.left())); });
    return text;
}

}  // namespace qv
