#include "kit/list/PagedList.h"

#include <algorithm>
#include <unordered_map>

namespace qv {

int PagedList::restart() {
    items_ = Value::list();
    page_ = pages_ = 0;
    waits_ = true;
    return ++ticket_;
}

bool PagedList::accept(int ticket, const Value& data) {
    if (ticket != ticket_ || !waits_) return false;
    waits_ = false;
    const int page = std::max(1, data["page"].integer(page_ + 1));
    pages_ = data["page_num"].integer(1);
    if (page_ > 0 && page != page_ + 1) {  // asking again would bring the same
        pages_ = page_;
        return true;
    }
    page_ = page;
    append(data[field_]);
    return true;
}

void PagedList::append(const Value& rows) {
    std::unordered_map<std::string, std::size_t> places;
    for (std::size_t i = 0; i < items_.size(); ++i) places.emplace(items_.at(i)[id_].text(), i);
    for (const Value& entry : rows.rows()) {
        const Value row = entry, id = row[id_];
        const auto [listed, isNew] = places.emplace(id.text(), items_.size());
        if (!id.present() || isNew)
            items_.push(row);
        else  // moved to this page meanwhile
            items_.setAt(listed->second, row);
    }
}

int PagedList::nextPage() {
    if (waits_ || page_ >= pages_) return 0;
    waits_ = true;
    return page_ + 1;
}

void PagedList::failed(int ticket) {
    if (ticket == ticket_) waits_ = false;
}

int PagedList::find(const Value& id) const {
    for (std::size_t i = 0; i < items_.size(); ++i)
        if (items_.at(i)[id_].sameText(id)) return static_cast<int>(i);
    return -1;
}

void PagedList::replace(const Value& record) {
    if (const int at = find(record[id_]); at >= 0) items_.setAt(at, record);
}

// The server's next page begins one later now: the last one is asked for again, for the record that moved up to it.
void PagedList::remove(const Value& id) {
    const int at = find(id);
    if (at < 0) return;
    items_.eraseAt(at);
    if (!waits_ && page_ > 0 && page_ < pages_) --page_;
}

// A thing of another kind may have the same number.
void PagedList::merge(const Value& changed) {
    for (const Value& record : changed.rows()) {
        const int at = find(record[id_]);
        const Value type = record["type"];
        const bool isListed = at >= 0 && (!type.present() || items_.at(at)["type"].sameText(type));
        const bool isLeft = record["num"].num(isListed ? 0 : 1) > 0;
        if (isListed)
            isLeft ? replace(record) : remove(record[id_]);
        else if (isLeft)
            items_.push(record);
    }
}

}  // namespace qv
