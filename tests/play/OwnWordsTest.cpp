// Every screen is looked at with a table of texts in which all are marked: what shows without the mark was never looked
// up there, and nobody could translate it.
#include <doctest/doctest.h>

#include <algorithm>
#include <filesystem>
#include <memory>

#include "TempFolder.h"
#include "app/navigation/Screens.h"
#include "base/WholeFile.h"
#include "engine/Stage.h"
#include "native/Device.h"
#include "play/OnScreen.h"
#include "play/Shots.h"

using namespace qv;

namespace {

constexpr const char* kMark = "  ";  // journeys find texts without their blanks

std::string withoutBlanks(std::string text) {
    std::erase(text, ' ');
    return text;
}

// As if an update had brought the table.
void install(const Value& table, const std::filesystem::path& home) {
    Value marked = Value::record();
    for (const std::string& key : table.keys())
        marked.set(key, (table[key].text().empty() ? key : table[key].text()) + kMark);
    writeWholeFile(home / "download/text/document.json", marked.json());
    const Value store = Value{{"key_war_old_client_version", std::string(device::packageVersion)}};
    writeWholeFile(home / "store.json", store.json());
}

// All that the practice server may say. Its words are its own matter.
std::string wordsOfServer() {
    std::string words;
    for (const char* folder : {"practice/server", "practice/data"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) words += *readWholeFile(entry.path());
    return withoutBlanks(words);
}

}  // namespace

TEST_CASE("what a screen says in its own words can be translated") {
    const Value table = Value::parse(*readWholeFile("data/text/document.json")).value();
    const std::string told = wordsOfServer();
    std::vector<std::string> own;
    for (const std::string& key : table.keys())
        if (told.find(withoutBlanks(key)) == std::string::npos) own.push_back(withoutBlanks(key));

    std::make_unique<Player>(Player::At::FirstStart);  // the client names its screens when it starts
    for (const std::string& name : screenNames()) {
        const std::vector<std::string> ways = shotNames({name});
        if (ways.empty()) continue;
        const TempFolder home;
        install(table, home.path());
        CAPTURE(name);
        const auto read = [&](Player&) {
            for (const Found& found : findOnScreen(Stage::get(), "", Reach::Visible)) {
                const bool isMarked = !found.isText || found.content.find(kMark) != std::string::npos;
                const bool isOwn = std::ranges::count(own, withoutBlanks(found.content)) > 0;
                CHECK_MESSAGE((isMarked || !isOwn), found.content);
            }
        };
        walkTo(ways.front(), read, {.home = home.path().string()});
    }
}
