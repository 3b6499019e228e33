// A list that the server sends page by page. Answers to an earlier question, and pages that were not asked for, are
// turned away, so that a quick change of tabs never mixes two lists.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

class PagedList {
public:
    // `field`: where the rows stand in the reply's data; `id`: the field that tells one record from another.
    explicit PagedList(std::string field = "list", std::string id = "id")
        : field_(std::move(field)), id_(std::move(id)) {}

    int restart();                               // from page 1: gives the ticket for its answer
    bool accept(int ticket, const Value& data);  // false: not the answer that is waited for
    int nextPage();                              // to ask for now; 0: there is none, or it is on its way
    int ticket() const { return ticket_; }
    void failed(int ticket);  // the page may be asked for again

    const Value& items() const { return items_; }
    int page() const { return page_; }    // the last one that came; 0: none yet
    int pages() const { return pages_; }  // that there are
    void replace(const Value& record);    // the one of the same identity, where it stands
    void remove(const Value& id);
    void merge(const Value& changed);  // those listed whose `num` is not above 0 go; what is new comes to the end

private:
    void append(const Value& rows);
    int find(const Value& id) const;

    std::string field_, id_;
    Value items_ = Value::list();
    int ticket_ = 0, page_ = 0, pages_ = 0;
    bool waits_ = false;
};

}  // namespace qv
