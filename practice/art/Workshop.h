// Makes what the order book asks for: one thread a core, only what changed, one maker at a time.
#pragma once

#include <string>
#include <vector>

#include "Recipes.h"

namespace art {

struct Task {
    std::string out;                // the output folder
    std::vector<std::string> only;  // families; empty = all
    std::string sources;            // stamp of the art packages: other packages, other pictures
    bool plain = false;             // one-colour pictures of the right size
    bool quiet = false;
    int threads = 0;  // 0 = one a core
};

struct Result {
    int made = 0, kept = 0, failed = 0;
};

Result make(const std::vector<Order>&, const std::vector<Chapter>&, const Task&);

// A picture of all pictures: every file that the orders of the chosen families made, with its name.
Picture contactSheet(const std::vector<Order>&, const Task&, int width = 1900);

// Grows with every change of the art; an older maker leaves the pictures of a newer one alone.
int edition();
// Stamp of a source file when this program was built.
std::string sourceMark(const std::string& file);

}  // namespace art
