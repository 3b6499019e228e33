#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // with sanitizers the compiler warns of its own <regex>
#include <doctest/doctest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <sstream>
#include <string>
#include <vector>

namespace {

// What each room of the house may include, besides itself: the table of docs/developing.md.
const std::map<std::string, std::vector<std::string>> kHouse = {
    {"base", {}},
    {"constant", {"base"}},
    {"engine", {"base"}},
    {"battle", {"base"}},
    {"native", {"base"}},
    {"kit", {"base", "constant", "engine", "battle"}},
    {"app", {"base", "constant", "engine", "battle", "native", "kit"}},
    {"practice/server", {"base", "constant", "engine", "battle", "native", "practice"}},
};

// Rooms, the lowest first. Those of one floor may know each other; nobody knows a higher one.
using Floors = std::vector<std::vector<std::string>>;
const Floors kClient = {
    {"player"},  {"sound"},        {"server"}, {"navigation", "guide"},           {"economy"},
    {"message"}, {"sdk", "world"}, {"parts"},  {"controller", "debug", "update"}, {""},  // what lies in src/app itself
};
const Floors kPracticeServer = {
    {""},         {"lord"}, {"gear"},     {"heroes"}, {"items"}, {"talk"},     {"city"},    {"activities"}, {"army"},
    {"campaign"}, {"task"}, {"research"}, {"arena"},  {"guild"}, {"worldmap"}, {"control"}, {"answers"},
};

struct Include {
    std::string file, header;  // both named from src on, or from the project's root
};

std::vector<Include> includesOf(const std::string& folder) {
    std::vector<Include> found;
    const std::string start = "#include \"";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        std::string file = entry.path().string();
        if (file.starts_with("src/")) file.erase(0, 4);
        std::ifstream text(entry.path());
        for (std::string line; std::getline(text, line);)
            if (line.starts_with(start))
                found.push_back({file, line.substr(start.size(), line.rfind('"') - start.size())});
    }
    return found;
}

// "server" of "app/server/AppSocket.h" with the prefix "app/"; empty for what lies in the folder itself.
std::string roomIn(const std::string& prefix, const std::string& file) {
    const std::size_t end = file.find('/', prefix.size());
    return end == std::string::npos ? "" : file.substr(prefix.size(), end - prefix.size());
}

std::size_t floorOf(const std::string& room, const Floors& floors) {
    const auto floor = std::ranges::find_if(floors, [&](auto& rooms) { return std::ranges::count(rooms, room) > 0; });
    CHECK_MESSAGE(floor != floors.end(), "a room without a floor: ", room);
    return static_cast<std::size_t>(floor - floors.begin());
}

// `house` is the start of its headers' names; below `features` each folder stands for itself.
void checkFloors(
    const std::string& folder, const std::string& house, const Floors& floors, const std::string& features) {
    for (const auto& [file, header] : includesOf(folder)) {
        if (!header.starts_with(house)) continue;
        const bool isAbove = floorOf(roomIn(house, header), floors) > floorOf(roomIn(house, file), floors);
        const bool isOther = file.starts_with(features) && header.starts_with(features) &&
                             roomIn(features, file) != roomIn(features, header);
        CHECK_MESSAGE(!(isAbove || isOther), file, " includes ", header);
    }
}

}  // namespace

TEST_CASE("rooms include only what they need") {
    for (const auto& [room, needs] : kHouse) {
        const std::string folder = room.starts_with("practice") ? room : "src/" + room;
        const std::vector<Include> includes = includesOf(folder);
        CHECK(!includes.empty());
        for (const Include& include : includes) {
            const auto lies = [&](const std::string& in) { return include.header.starts_with(in + "/"); };
            CHECK_MESSAGE((lies(room) || std::ranges::any_of(needs, lies)), include.file, " includes ", include.header);
        }
    }
}

TEST_CASE("no room includes what stands above it, and no feature another") {
    checkFloors("src/app", "app/", kClient, "app/controller/");
    checkFloors("practice/server", "practice/server/", kPracticeServer, "practice/server/answers/");
}

TEST_CASE("screens only read the tables of the player's data") {
    const auto read = [](const std::string& file) {
        std::ostringstream text;
        text << std::ifstream(file).rdbuf();
        return text.str();
    };
    const auto findings = [](const std::string& text, const std::regex& what) {
        std::vector<std::string> found;
        for (std::sregex_iterator hit(text.begin(), text.end(), what), end; hit != end; ++hit)
            found.push_back(hit->str(hit->size() > 1 ? 1 : 0));
        return found;
    };
    std::string names = "MAGIC_DATA";
    for (const std::string& name : findings(read("src/app/player/PlayerTables.h"), std::regex("extern Value (\\w+);")))
        names += "|" + name;
    const std::regex writing(
        "\\b(?:" + names + ")(?:\\[[^\\]]*\\])*(?:\\.(?:set|setAt|merge|push|erase|eraseAt)\\(| = )");
    REQUIRE(findings("MAGIC_DATA = 1; USER_DATA[\"remind\"].set(", writing).size() == 2);
    // A Value is a handle: by one that is not constant its table is written.
    const std::regex taking(
        "[^t\\s]\\s*(Value \\w+ (?:=|:) (?:entriesOf\\()?(?:" + names + ")\\b)(?![^;]*\\.copy\\(\\))");
    REQUIRE(
        findings("{ Value a = MAGIC_DATA; const Value b = USER_DATA; Value c = USER_DATA.copy(); }", taking).size() ==
        1);
    for (const auto& entry : std::filesystem::recursive_directory_iterator("src/app")) {
        const std::string file = std::filesystem::relative(entry.path(), "src/app").string();
        const std::string room = file.substr(0, file.find('/'));
        if (!entry.is_regular_file() || room == "player" || room == "server" || room == "economy") continue;
        for (const std::regex& what : {writing, taking})
            for (const std::string& line : findings(read(entry.path()), what)) CHECK_MESSAGE(false, file, ": ", line);
    }
}

// One would be taken for the other, without a word from compiler or linker.
TEST_CASE("no two headers define types of the same name") {
    const std::regex space("namespace (\\S+) \\{"), type("(?:struct|class|enum class) ([\\w:]+)[^;{]*(?:\\{.*)?");
    std::map<std::string, std::string> homes;
    for (const char* folder : {"src", "practice/server"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string file = entry.path().string();
            if (!file.ends_with(".h")) continue;
            std::ifstream text(file);
            std::string within;
            std::smatch found;
            for (std::string line; std::getline(text, line);) {
                if (std::regex_match(line, found, space)) within = found.str(1) + "::";
                if (!std::regex_match(line, found, type)) continue;
                const std::string name = within + found.str(1), home = homes.emplace(name, file).first->second;
                CHECK_MESSAGE(home == file, name, " stands in ", home, " and ", file);
            }
        }
}
