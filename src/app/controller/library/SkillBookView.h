// One of the lord's magic books, opened: what it does, where it is found, and whether it can be used now.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

struct SkillBookCalls {
    std::function<void(const Value& button)> use;  // `button` names the request
    std::function<void(int by)> turn;              // to the book before it (-1) or after it (1)
    std::function<void()> close;
};

class SkillBookView : public Node {
public:
    SkillBookView(const Value& book, const SkillBookCalls&);

private:
    void addBook(const Value& book, const SkillBookCalls&);
    void addTexts(const Value& book);
    void addState(const Value& book, const SkillBookCalls&);
};

}  // namespace qv
