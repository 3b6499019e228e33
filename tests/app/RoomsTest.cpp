#include <doctest/doctest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

namespace {

// The rooms of the client, the lowest first. Those of one floor may know each other; nobody knows a higher one.
const std::vector<std::vector<std::string>> kFloors = {
    {"player"},  {"sound"}, {"server"},       {"navigation", "guide"},           {"economy"},
    {"message"}, {"parts"}, {"sdk", "world"}, {"controller", "debug", "update"}, {""},  // what lies in src/app itself
};

// Of a file named from src/app on.
std::size_t floorOf(const std::string& file) {
    const std::size_t end = file.find('/');
    const std::string room = end == std::string::npos ? "" : file.substr(0, end);
    const auto floor = std::ranges::find_if(kFloors, [&](auto& rooms) { return std::ranges::count(rooms, room) > 0; });
    CHECK_MESSAGE(floor != kFloors.end(), "a room without a floor: ", room);
    return static_cast<std::size_t>(floor - kFloors.begin());
}

}  // namespace

TEST_CASE("no room of the client includes what stands above it") {
    const std::string include = "#include \"app/";
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src/app")) {
        if (!entry.is_regular_file()) continue;
        const std::string file = std::filesystem::relative(entry.path(), "src/app").string();
        std::ifstream text(entry.path());
        for (std::string line; std::getline(text, line);)
            if (line.starts_with(include))
                CHECK_MESSAGE(floorOf(line.substr(include.size())) <= floorOf(file), file, ": ", line);
        ++files;
    }
    CHECK(files > 0);
}
