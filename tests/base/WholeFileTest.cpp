#include <doctest/doctest.h>
#include <sys/resource.h>

#include <csignal>

#include "TempFolder.h"
#include "base/WholeFile.h"

using namespace qv;

namespace {

struct FullDisk {
    FullDisk() {
        ::signal(SIGXFSZ, SIG_IGN);
        ::getrlimit(RLIMIT_FSIZE, &before);
        const rlimit small{10, before.rlim_max};
        ::setrlimit(RLIMIT_FSIZE, &small);
    }
    ~FullDisk() { ::setrlimit(RLIMIT_FSIZE, &before); }
    rlimit before{};
};

}  // namespace

TEST_CASE("a full disk leaves the old file") {
    const TempFolder folder;
    const auto file = folder.path() / "world.json";
    REQUIRE(writeWholeFile(file, "old"));
    {
        const FullDisk full;
        CHECK_FALSE(writeWholeFile(file, std::string(100, 'x')));
    }
    CHECK(readWholeFile(file) == "old");
}
