// The tables that a lord's saved record shares with replies.
#pragma once

#include <map>
#include <string>

#include "base/Value.h"

namespace qv {

// All tables of a lord, as a login brings them.
Value allTables(const Value& lord, double now);

// Remembers the tables as they are, and later tells what has changed, in the form in which the client merges it.
class TableWatch {
public:
    explicit TableWatch(const Value& lord);
    Value changes(double now) const;

private:
    Value lord_;
    std::map<std::string, std::string> before_;  // "table" or "table/field" → its text
};

// Saved moments as the client counts them: "time_at" becomes `time`, the seconds left; "remain_since" becomes
// `remain`, the seconds passed.
Value outgoing(const Value& saved, double now);

}  // namespace qv
