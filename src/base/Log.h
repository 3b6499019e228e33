// What happened on this device: a debug log and an error log in the folder of saved files, and the console.
// Tokens, passwords and signatures are masked in every line. May be called from any thread.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace qv {

constexpr std::string_view kDebugLogFile = "rerIvevDebugLog.txt";
constexpr std::string_view kErrorLogFile = "rerIvevErrorLog.txt";

void openLogs(const std::filesystem::path& folder);  // until then nothing goes to files

void warDebug(std::string_view text);           // a step of the game: debug log
void warDebug_errorlog(std::string_view text);  // something went wrong: error log and console
void printLine(std::string_view text);          // console only

std::string maskSecrets(std::string_view text);  // {"token":"5f1c"} reads {"token":"***"}

}  // namespace qv
