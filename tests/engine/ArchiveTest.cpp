#include <archive.h>
#include <archive_entry.h>
#include <doctest/doctest.h>

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "TempFolder.h"
#include "base/WholeFile.h"
#include "engine/Archive.h"

using namespace qv;

namespace {

struct Entry {
    std::string name, content;
    std::string link{};
};

std::string zip(const std::vector<Entry>& entries) {
    std::string bytes(1 << 16, '\0');
    std::size_t used = 0;
    archive* writer = archive_write_new();
    archive_write_set_format_zip(writer);
    archive_write_set_options(writer, "zip:compression=store");
    archive_write_open_memory(writer, bytes.data(), bytes.size(), &used);
    for (const Entry& one : entries) {
        archive_entry* entry = archive_entry_new();
        archive_entry_set_pathname(entry, one.name.c_str());
        archive_entry_set_filetype(entry, one.link.empty() ? AE_IFREG : AE_IFLNK);
        if (!one.link.empty()) archive_entry_set_symlink(entry, one.link.c_str());
        archive_entry_set_perm(entry, 0777);
        archive_entry_set_size(entry, static_cast<la_int64_t>(one.content.size()));
        archive_write_header(writer, entry);
        archive_write_data(writer, one.content.data(), one.content.size());
        archive_entry_free(entry);
    }
    archive_write_close(writer);
    archive_write_free(writer);
    bytes.resize(used);
    return bytes;
}

}  // namespace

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
