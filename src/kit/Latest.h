// Tells the newest of several requests from those that it made pointless, such as the one for a tab left meanwhile:
//     const auto answered = [this, ticket = latest_.next()](const Value& reply) {
//         if (latest_.is(ticket)) show(reply["data"]);
//     };
//     sendRequest(path, parm, answered, {}, {.isOverride = Same::Replace});
// Same::Replace, because the same question may be open from before: its answer would count as late, and a second one
// would not be sent.
#pragma once

namespace qv {

class Latest {
public:
    unsigned next() { return ++last_; }  // all earlier tickets are stale from now on
    bool is(unsigned ticket) const { return ticket == last_; }

private:
    unsigned last_ = 0;
};

}  // namespace qv
