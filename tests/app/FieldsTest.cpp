// Reading a Value never fails, so a misspelt field reads as 0 for ever. Each field that the client reads must be sent
// by the practice server, or set by the client itself, or stand in a file of fields-not-sent with the reason.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // with sanitizers the compiler warns of its own <regex>
#include <doctest/doctest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <regex>
#include <string>

namespace {

using Names = std::map<std::string, std::string>;  // with the last file that has it

void collect(Names& names, const std::string& place, const std::regex& pattern) {
    const auto read = [&](const std::filesystem::path& path) {
        std::ifstream file(path);
        const std::string text(std::istreambuf_iterator<char>(file), {});
        for (std::sregex_iterator found(text.begin(), text.end(), pattern), end; found != end; ++found)
            names[found->str(1)] = path.string();
    };
    if (std::filesystem::is_regular_file(place)) return read(place);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(place))
        if (entry.is_regular_file()) read(entry.path());
}

}  // namespace

TEST_CASE("somebody sends each field that the client reads") {
    Names read, sent, excused;
    for (const char* room : {"src/app", "src/kit"}) {
        collect(read, room, std::regex(R"re(\["(\w+)"\])re"));
        collect(sent, room, std::regex(R"re((?:\{|\.set\()"(\w+)",)re"));
    }
    for (const char* place : {"practice/server", "practice/data", "practice/fight", "practice/art", "data"})
        collect(sent, place, std::regex(R"re("(\w+)")re"));
    collect(excused, "tests/app/fields-not-sent", std::regex(R"re((?:^|\n)(\w+):)re"));
    CHECK(read.size() > 100);
    for (const auto& [name, file] : read)
        CHECK_MESSAGE(
            (sent.contains(name) || excused.contains(name)), name, " in ", file,
            ": misspelt? Else let the practice server send it, or name it in tests/app/fields-not-sent");
    for (const auto& [name, file] : excused)
        CHECK_MESSAGE((read.contains(name) && !sent.contains(name)), name, " needs no line in ", file, " any more");
}
