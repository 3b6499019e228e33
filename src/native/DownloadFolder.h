// The folder into which updates are unpacked. It lies in the folder of saved files.
#pragma once

#include <string>

namespace qv {

std::string getDownloadDir(const std::string& writable);     // full path; empty when there is none yet
std::string createDownloadDir(const std::string& writable);  // makes it when missing; empty when that fails

}  // namespace qv
