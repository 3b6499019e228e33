// Tells the newest of several requests from those that it made pointless, such as the one for a tab left meanwhile:
//     sendRequest(path, parm, [this, ticket = latest_.next()](const Value& reply) {
//         if (latest_.is(ticket)) show(reply["data"]);
//     });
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
