#include "app/controller/chat/ChatView.h"

#include <algorithm>

#include "app/controller/chat/ChatCells.h"
#include "constant/gameSys.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr std::size_t kAtOnce = 40;

}  // namespace

ChatView::ChatView(Size size, ChatCallback callback) : callback_(std::move(callback)) {
    setSize(size);
    list_ = add<List>(
        size, Rows{
                  .fill =
                      [this](Node& cell, std::size_t row) {
                          if (row == 0 && first_ > 0) scope().after(0, [this] { showOlder(); });
                          cell.add(ChatBaseCell::create(message(row), cell.size(), *list_, callback_));
                      },
                  .heightOf = [this](std::size_t row) { return heights_[row]; }});
}

void ChatView::measure(std::size_t from) {
    std::vector<float> made;
    const std::size_t end = from < first_ ? first_ : messages_.size();
    for (std::size_t i = from; i < end; ++i) made.push_back(ChatBaseCell::cellHeight(messages_.at(i), size().w));
    heights_.insert(from < first_ ? heights_.begin() : heights_.end(), made.begin(), made.end());
}

void ChatView::setMessageData(const Value& messages) {
    if (log_) log_.get()->remove();
    messages_ = messages;
    first_ = messages_.size() - std::min(messages_.size(), kAtOnce);
    heights_.clear();
    measure(first_);
    list_->show(shown());
    list_->scrollToEnd();
}

void ChatView::added() {
    const std::size_t before = shown();
    measure(first_ + before);
    const bool readsOlder = before > 1 && -list_->offset().y > heights_[before - 1];
    list_->refresh(shown());
    if (!readsOlder) list_->scrollToEnd();
}

void ChatView::showOlder() {
    if (first_ == 0) return;
    const Vec2 place = list_->offset();  // counted from the newest one
    const std::size_t from = first_ - std::min(first_, kAtOnce);
    measure(from);
    first_ = from;
    list_->refresh(shown());
    list_->setOffset(place);
}

void ChatView::setSocketLogData(const Value& lines) {
    setMessageData(Value::list());
    std::string text;
    for (std::size_t i = lines.size(); i > 0; --i) text += lines.at(i - 1).text() + ",\n";
    auto words = qvdisplay::newLabel2(text, gameSys::fontSize18);
    words->setBox({size().w, 0});
    auto* log = add<ScrollView>(size());
    log->setInnerSize({size().w, std::max(size().h, words->size().h)}, true);
    place(log->inner(), std::move(words), {0, log->inner().size().h}, kByTopLeft);
    log_ = log;
}

}  // namespace qv
