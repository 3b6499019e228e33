#include "base/Guard.h"

#include <string>

#include "base/Log.h"

namespace qv {

namespace {
FaultHandler handler;
}

void onFault(FaultHandler chosen) { handler = std::move(chosen); }

void reportFault(std::string_view where, std::string_view what) {
    if (handler) return handler(where, what);
    warDebug_errorlog("fault in " + std::string(where) + ": " + std::string(what));
}

}  // namespace qv
