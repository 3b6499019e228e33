// Failures on demand. Each plays once, in the order in which they were asked for.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace qv {

enum class Trouble {
    None,
    NoAnswer,   // the request is lost on its way: given up after half a minute
    Late,       // answered after three seconds
    Status500,  // refused before anything happens
    Refused,    // the same, with an answer that is given with the trouble
    Empty,      // carried out, but the answer arrives empty
    Junk,       // the same, with an answer that is no JSON
    Cut,        // the same, with the connection cut before the answer
};

class Troubles {
public:
    struct One {
        Trouble kind = Trouble::None;
        Value answer{};
    };

    void add(std::string_view path, One, int times);  // path "*": whatever comes next
    One take(std::string_view path);

private:
    std::map<std::string, std::vector<One>, std::less<>> waiting_;
};

}  // namespace qv
