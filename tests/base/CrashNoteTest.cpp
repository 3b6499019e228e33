#include <doctest/doctest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "TempFolder.h"
#include "base/CrashNote.h"
#include "base/WholeFile.h"

using namespace qv;

TEST_CASE("a fault ends the program as ever, and leaves its version and where it stood") {
    const TempFolder folder;
    const auto file = folder.path() / "log.txt";
    const pid_t child = ::fork();
    if (child == 0) {
        const rlimit noCore{};
        ::setrlimit(RLIMIT_CORE, &noCore);
        std::signal(SIGSEGV, SIG_DFL);  // the tests' own
        noteCrashes(file, "1.2.3");
        std::raise(SIGSEGV);
        ::_exit(0);
    }
    int end = 0;
    REQUIRE(::waitpid(child, &end, 0) == child);
    CHECK((WIFSIGNALED(end) && WTERMSIG(end) == SIGSEGV));
    const std::string log = readWholeFile(file).value_or("");
    CHECK(log.starts_with("log:  version 1.2.3 "));
    CHECK(log.find("test_base(+0x") != std::string::npos);
}
