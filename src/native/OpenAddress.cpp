#include "native/OpenAddress.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>

#include <algorithm>
#include <cctype>
#include <thread>

extern char** environ;

namespace qv {

bool mayOpen(std::string_view address) {
    const std::size_t colon = address.find("://");
    if (colon == std::string_view::npos || colon + 3 == address.size()) return false;
    std::string scheme(address.substr(0, colon));
    std::ranges::transform(scheme, scheme.begin(), [](unsigned char c) { return std::tolower(c); });
    constexpr std::string_view kSchemes[] = {"http", "https", "market", "itms-apps", "itms-appss"};
    if (std::ranges::find(kSchemes, scheme) == std::end(kSchemes)) return false;
    return std::ranges::none_of(address, [](unsigned char c) {  // these never stand in an address
        return c <= ' ' || c == 0x7F ||
               std::string_view("\"<>\\^`{|}").find(static_cast<char>(c)) != std::string_view::npos;
    });
}

bool openURL(const std::string& address) {
    if (!mayOpen(address)) return false;
    std::string program = "xdg-open", argument = address;
    char* const arguments[] = {program.data(), argument.data(), nullptr};

    posix_spawn_file_actions_t quiet;
    posix_spawn_file_actions_init(&quiet);
    for (const int output : {1, 2}) posix_spawn_file_actions_addopen(&quiet, output, "/dev/null", O_WRONLY, 0);
    pid_t opener = 0;
    const int failed = ::posix_spawnp(&opener, program.c_str(), &quiet, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&quiet);
    if (failed != 0) return false;
    std::thread([opener] { ::waitpid(opener, nullptr, 0); }).detach();  // a browser may hold it open for hours
    return true;
}

}  // namespace qv
