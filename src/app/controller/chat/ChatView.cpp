#include "app/controller/chat/ChatView.h"

#include <algorithm>

#include "app/controller/chat/ChatCells.h"
#include "constant/gameSys.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

ChatView::ChatView(Size size, ChatCallback callback) : callback_(std::move(callback)) {
    setSize(size);
    list_ = add<List>(
        size, Rows{
                  .fill =
                      [this](Node& cell, std::size_t row) {
                          cell.add(ChatBaseCell::create(messages_.at(row), cell.size(), *list_, callback_));
                      },
                  .heightOf = [this](std::size_t row) { return heights_[row]; }});
}

void ChatView::measure() {
    while (heights_.size() < messages_.size())
        heights_.push_back(ChatBaseCell::cellHeight(messages_.at(heights_.size()), size().w));
}

void ChatView::setMessageData(const Value& messages) {
    if (log_) log_.get()->remove();
    messages_ = messages;
    heights_.clear();
    measure();
    list_->show(messages_.size());
    list_->scrollToEnd();
}

void ChatView::added() {
    const std::size_t before = heights_.size();
    measure();
    const bool readsOlder = before > 1 && -list_->offset().y > heights_[before - 1];
    list_->refresh(messages_.size());
    if (!readsOlder) list_->scrollToEnd();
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
