// The lord's magic books as a page shows them: while it is open, their rests run on.
#pragma once

#include <memory>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Countdown.h"

namespace qv {

class Books {
public:
    void take(const Value& data);  // of an answer
    bool rested();                 // a rest has ended, told once: the server knows what can be done now

    std::size_t size() const { return books_.size(); }
    std::size_t beside(std::size_t number, int by) const;  // stops at both ends
    Value record(std::size_t) const;                       // with what is left of its rest by now
    std::unique_ptr<Node> face(std::size_t) const;
    // The time until it can be used again; null when it does not rest.
    std::unique_ptr<Node> rest(std::size_t) const;

private:
    struct Book {
        Value record;
        Countdown rest;
    };
    std::vector<Book> books_;
};

}  // namespace qv
