// One of the lord's magic books, opened: what it does, where it is found, and whether it can be used now.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class SkillBookView : public Node {
public:
    enum Pressed { kClose = 1, kUse, kPrevious, kNext };

    // With kUse comes the book's `btn`: the request that uses it.
    SkillBookView(const Value& book, Callback<int, const Value&> pressed);

private:
    void addBook(const Value& book, const Callback<int, const Value&>& pressed);
    void addTexts(const Value& book);
    void addState(const Value& book, const Callback<int, const Value&>& pressed);
};

}  // namespace qv
