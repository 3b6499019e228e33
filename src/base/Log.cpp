#include "base/Log.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <mutex>

namespace qv {

namespace {

struct Logs {
    std::mutex lock;
    std::filesystem::path folder;
};

Logs& logs() {
    static Logs shared;
    return shared;
}

std::string localTime() {
    const std::time_t now = std::chrono::system_clock::to_time_t(std::chrono::system_clock::now());
    std::tm local{};
    localtime_r(&now, &local);
    char text[32];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S", &local);
    return text;
}

enum class ToConsole { No, Yes };

void write(std::string_view text, std::string_view file, ToConsole console) {
    const std::string line = maskSecrets(text);
    const std::lock_guard guard(logs().lock);
    if (console == ToConsole::Yes) std::fprintf(stderr, "%s\n", line.c_str());
    if (file.empty() || logs().folder.empty()) return;
    std::ofstream(logs().folder / file, std::ios::app) << "time:  " << localTime() << "\nlog:  " << line << "\n\n";
}

bool isNamePart(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

constexpr std::array<std::string_view, 8> kSecretNames = {"token",    "Token", "password", "old_pass",
                                                          "new_pass", "state", "sc",       "_ak"};

// Length of what stands between a secret's name and its value: quotes, blanks and one ":" or "=". 0 without a value.
std::size_t assignment(std::string_view rest) {
    const std::size_t sign = rest.find_first_not_of("\\\"' \t");
    if (sign == std::string_view::npos || (rest[sign] != ':' && rest[sign] != '=')) return 0;
    return std::min(rest.find_first_not_of(" \t", sign + 1), rest.size());
}

// Length of a value: up to the quote that closes it, with the backslashes before it when the text was quoted itself,
// else to the end of the field. Passwords may hold blanks.
std::size_t valueLength(std::string_view rest, std::string_view& quote, bool mayHoldBlanks) {
    const std::size_t backslashes = std::min(rest.find_first_not_of('\\'), rest.size());
    if (backslashes < rest.size() && (rest[backslashes] == '"' || rest[backslashes] == '\'')) {
        quote = rest.substr(0, backslashes + 1);
        for (std::size_t at = quote.size(); (at = rest.find(quote, at)) != std::string_view::npos; ++at)
            if (rest[at - 1] != '\\') return at + quote.size();
        return rest.size();
    }
    quote = {};
    return std::min(rest.find_first_of(mayHoldBlanks ? "&\r\n" : "&,}] \t\r\n"), rest.size());
}

}  // namespace

std::string maskSecrets(std::string_view text) {
    std::string masked;
    masked.reserve(text.size());
    while (!text.empty()) {
        const auto nameEnd = std::ranges::find_if_not(text, isNamePart);
        const std::string_view name = text.substr(0, static_cast<std::size_t>(nameEnd - text.begin()));
        if (name.empty()) {
            masked += text.front();
            text.remove_prefix(1);
            continue;
        }
        masked += name;
        text.remove_prefix(name.size());
        if (std::ranges::find(kSecretNames, name) == kSecretNames.end()) continue;

        const std::size_t before = assignment(text);
        if (before == 0) continue;
        masked += text.substr(0, before);
        text.remove_prefix(before);
        std::string_view quote;
        const std::size_t length = valueLength(text, quote, name.find("pass") != std::string_view::npos);
        if (length > 0) masked.append(quote).append("***").append(quote);
        text.remove_prefix(length);
    }
    return masked;
}

void openLogs(const std::filesystem::path& folder) {
    const std::lock_guard guard(logs().lock);
    logs().folder = folder;
}

void warDebug(std::string_view text) { write(text, kDebugLogFile, ToConsole::No); }
void warDebug_errorlog(std::string_view text) { write(text, kErrorLogFile, ToConsole::Yes); }
void printLine(std::string_view text) { write(text, {}, ToConsole::Yes); }

}  // namespace qv
