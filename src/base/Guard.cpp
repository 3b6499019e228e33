#include "base/Guard.h"

#include <cstdio>

namespace qv {

namespace {
FaultHandler handler;
}

void onFault(FaultHandler chosen) { handler = std::move(chosen); }

void reportFault(std::string_view where, std::string_view what) {
    if (handler) return handler(where, what);
    std::fprintf(stderr, "fault in %.*s: %.*s\n", static_cast<int>(where.size()), where.data(),
                 static_cast<int>(what.size()), what.data());
}

}  // namespace qv
