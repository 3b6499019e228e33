// A row of the mailbox: who or what the letter is from, and whether it is new or still holds something.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class EmailCell : public Node {
public:
    static constexpr float kHeight = 113;

    EmailCell(Size, const Value& mail, bool sent, bool chosen);  // `sent`: the title names the addressee
};

}  // namespace qv
