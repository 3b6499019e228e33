// Data that belongs to a program.
#pragma once

#include <string>

namespace qv {

// Beside an installed program; of the work tree for one that was only built.
std::string dataFolder(const std::string& name, const std::string& inWorkTree);

}  // namespace qv
