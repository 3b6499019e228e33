// Awards that wait to be taken, once: for levels and tasks, in the campaign's boxes, with letters. What was taken is
// marked in a record of the lord.
#pragma once

#include <string>

#include "practice/server/Server.h"

namespace qv {

struct Claim {
    Value marks;  // the record that remembers it
    std::string name;
    bool reached = true;
    Value goods{};  // as awards stand in the data, see Goods.h
    int day = 1;    // of one that comes back every day: dayOf(call.now)

    enum State { Shut, Open, Taken };
    State state() const;
    bool brings(int cid) const;  // it is open, and this thing among its goods
};

Value marksOf(Value lord);  // for awards without a record of their own
Value claim(Call&, Claim);  // gives and shows it, or refuses

}  // namespace qv
