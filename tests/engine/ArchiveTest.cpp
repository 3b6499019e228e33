#include <doctest/doctest.h>
#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <string>
#include <utility>

#include "TempFolder.h"
#include "Zip.h"
#include "base/WholeFile.h"
#include "engine/Archive.h"

using namespace qv;

static bool hasLinks = true;  // some disks have none

extern "C" int link(const char* from, const char* to) noexcept {  // in place of the system's
    if (hasLinks) return ::linkat(AT_FDCWD, from, AT_FDCWD, to, 0);
    errno = EPERM;
    return -1;
}

TEST_CASE("an archive is laid over the folder whole or not at all") {
    const TempFolder home;
    const auto folder = home.path() / "download", file = home.path() / "update.zip";
    const auto read = [&](const char* name) { return readWholeFile(folder / name).value_or("-"); };
    const auto unpack = [&](const std::string& bytes) {
        REQUIRE(writeWholeFile(file, bytes));
        return unpackArchive(file, folder);
    };

    REQUIRE(unpack(zip({{"res/a.txt", "one"}, {"res/b.txt", "two"}})));
    REQUIRE(unpack(zip({{"res/b.txt", "three"}, {"src/c.txt", "four"}})));
    CHECK(read("res/a.txt") == "one");
    CHECK(read("res/b.txt") == "three");
    CHECK(read("src/c.txt") == "four");

    std::string chinese = zip({{"res/aaaaaa.txt", "five"}});  // as archivers write it: the name is marked as UTF-8
    for (std::size_t at = 0; (at = chinese.find("aaaaaa", at)) != chinese.npos;) chinese.replace(at, 6, "中文");
    chinese[chinese.find("PK\3\4") + 7] |= 8;
    chinese[chinese.find("PK\1\2") + 9] |= 8;
    REQUIRE(unpack(chinese));
    CHECK(read("res/中文.txt") == "five");

    const std::string sound = zip({{"res/a.txt", "changed"}, {"res/b.txt", "changed too"}});
    std::string damaged = sound;
    damaged[damaged.find("changed too")] = 'C';
    const std::pair<const char*, std::string> bad[] = {
        {"a name that leads out", zip({{"res/a.txt", "bad"}, {"../evil.txt", "bad"}})},
        {"an absolute name", zip({{"res/a.txt", "bad"}, {(home.path() / "evil.txt").string(), "bad"}})},
        {"a link", zip({{"res/a.txt", "bad"}, {"res/link", "", "/etc"}})},
        {"a wrong checksum", damaged},
        {"a missing end", sound.substr(0, sound.size() - 30)},
        {"no archive", "<html>404</html>"},
    };
    for (const auto& [what, bytes] : bad) {
        CHECK_MESSAGE(!unpack(bytes), what);
        CHECK_MESSAGE(read("res/a.txt") == "one", what);
        CHECK_MESSAGE(!std::filesystem::exists(home.path() / "evil.txt"), what);
        CHECK_MESSAGE(!std::filesystem::exists(home.path() / "download.new"), what);
    }
}

TEST_CASE("on a disk without links an update keeps what it does not bring") {
    const TempFolder home;
    const auto folder = home.path() / "download", file = home.path() / "update.zip";
    hasLinks = false;
    for (const std::string& bytes :
         {zip({{"res/a.txt", "one"}, {"res/b.txt", "two"}}), zip({{"res/b.txt", "three"}})}) {
        REQUIRE(writeWholeFile(file, bytes));
        CHECK(unpackArchive(file, folder));
    }
    hasLinks = true;
    CHECK(readWholeFile(folder / "res/a.txt") == "one");
    CHECK(readWholeFile(folder / "res/b.txt") == "three");
}
