#include <doctest/doctest.h>

#include <fstream>

#include "TempFolder.h"
#include "base/WholeFile.h"
#include "engine/Files.h"
#include "engine/Store.h"

using namespace qv;

namespace {
void put(const std::filesystem::path& path, std::string_view text) { REQUIRE(writeWholeFile(path, text)); }
}  // namespace

TEST_CASE("names from data stay in their folder") {
    for (const char* name : {"a.png", "skill/4050/a.png", "./a", "a..b/c", "..a"})
        CHECK_MESSAGE(isInnerName(name), name);
    for (const char* name : {"", ".", "a/..", "/etc/passwd", "..", "../a", "a/../../b", "a//../b"})
        CHECK_MESSAGE(!isInnerName(name), name);
    CHECK_FALSE(isInnerName(std::string_view("a\0.png", 6)));
}

TEST_CASE("an earlier folder hides later ones, file by file") {
    const TempFolder home;
    put(home.path() / "packed/res/bg.png", "packed");
    put(home.path() / "packed/res/ico.png", "packed");
    Files files({home.path() / "own/res", home.path() / "packed/res/"}, home.path() / "own");
    CHECK(files.read("bg.png") == "packed");
    CHECK_FALSE(files.pathOf("new.png"));
    CHECK_FALSE(files.read("../res/bg.png"));

    REQUIRE(files.write("res/bg.png", "updated"));
    REQUIRE(files.append("res/new.png", "1"));
    REQUIRE(files.append("res/new.png", "2"));
    CHECK(files.read("bg.png") == "updated");
    CHECK(files.read("new.png") == "12");  // also what was missed before it came
    CHECK(files.read("ico.png") == "packed");
    put(home.path() / "packed/res/sheet/a.plist", "");
    REQUIRE(files.write("res/sheet/b.plist", ""));
    CHECK(files.list("sheet") == std::vector<std::string>{"a.plist", "b.plist"});

    CHECK_FALSE(files.eraseFolder("."));
    CHECK_FALSE(files.eraseFolder("../packed"));
    CHECK_FALSE(files.write("../packed/res/bg.png", "out"));
    REQUIRE(files.eraseFolder("res"));
    CHECK(files.read("bg.png") == "packed");
}

TEST_CASE("the store keeps what was flushed and survives a broken file") {
    const TempFolder home;
    const std::string file = home.path() / "saved/store.json";
    {
        Store store(file);
        store.set("offset", -1270);
        store.set("chapter", "{\"name\":\"序章\"}");
        store.set("music_switch", false);
        REQUIRE(store.flush());
        store.set("offset", 5);
    }
    {
        Store store(file);
        CHECK(store.read("offset").is(-1270));
        CHECK(store.read("chapter").text() == "{\"name\":\"序章\"}");
        CHECK(store.read("music_switch").isFalse());
        CHECK_FALSE(store.read("effect_switch").present());
    }
    std::ofstream(file) << "{\"offset\": 7";
    Store store(file);
    CHECK_FALSE(store.read("offset").present());
    store.set("offset", 8);
    CHECK(store.flush());
}
