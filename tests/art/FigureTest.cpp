#include <doctest/doctest.h>

#include <set>

#include "Recipes.h"
#include "Terrain.h"

using namespace art;

namespace {

struct Shelf : Output {
    std::map<std::string, std::string> files;
    void file(const std::string& path, std::string data) override { files[path] = std::move(data); }
    Value json(const std::string& path) {
        const auto value = Value::parse(files[path]);
        REQUIRE(value);
        return *value;
    }
};

// What the recipe of a file makes, drawn from shapes alone.
Shelf made(const std::string& path) {
    std::string trouble;
    readOrders(ART_DATA, trouble);
    const Order* order = orderFor(path);
    REQUIRE(order);
    Shelf shelf;
    for (const Chapter& c : allRecipes())
        if (const auto work = c.works.find(order->recipe); work != c.works.end()) work->second(*order, shelf);
    return shelf;
}

}  // namespace

TEST_CASE("a hero has every picture that its skins name, and every event that a battle waits for") {
    const std::string folder = "res/public/cardRole/cardHero/card_1_101";
    Shelf shelf = made(folder);
    const Value figure = shelf.json(folder + "/skeleton.json"),
                frames = shelf.json(folder + "/skeleton.atlas")["frames"];
    for (const char* side : {"blue", "red"}) {
        const Value pictures = figure["skins"][side]["figure"];
        REQUIRE(pictures.size() > 1);
        for (const std::string& name : pictures.keys())
            for (std::size_t i = 0; i < pictures[name].size(); i++)
                CHECK(frames[pictures[name].at(i)["frame"].text()].size() == 8);
    }
    std::set<std::string> events;
    for (const char* name : {"stand", "run", "attack", "dead"}) {
        const Value animation = figure["animations"][name];
        CHECK(animation["time"].num() > 0);
        for (std::size_t i = 0; i < animation["tracks"].size(); i++) {
            const Value track = animation["tracks"].at(i), keys = track["keys"];
            for (std::size_t k = 1; k < keys.size(); k++) CHECK(keys.at(k).at(0).num() >= keys.at(k - 1).at(0).num());
            if (track["what"].text() == "picture")
                for (std::size_t k = 0; k < keys.size(); k++)
                    CHECK(figure["skins"]["blue"]["figure"][keys.at(k).at(1).text()].present());
        }
        for (std::size_t i = 0; i < animation["events"].size(); i++) {
            CHECK(animation["events"].at(i).at(0).num() <= animation["time"].num());
            events.insert(animation["events"].at(i).at(1).text());
        }
    }
    CHECK(events == std::set<std::string>{"attack_frame", "attack_over", "dead_over"});
}

TEST_CASE("the world map has a picture for every cell and its trees, and is shut where the server thinks so") {
    Shelf shelf = made("res/public/world/ditu_2_bg");
    const Value map = shelf.json("res/public/world/ditu_2_bg.tmx"), rows = map["ground"];
    REQUIRE(rows.size() == 1024);
    std::set<std::string> tiles;
    for (std::size_t y = 0; y < rows.size(); y++) {
        const std::string row = rows.at(y).text();
        REQUIRE(row.size() == 1024);
        for (std::size_t x = 0; x < row.size(); x += 2) tiles.insert(row.substr(x, 2));
    }
    for (const std::string& tile : tiles) {
        const std::string number = std::to_string(std::stoi(tile, nullptr, 16));
        CAPTURE(number);
        CHECK(orderFor("res/public/world/ground/ground_" + number) != nullptr);
    }
    int shut = 0;
    std::set<std::string> trees;
    for (int row = 1; row <= 1024; row++) {
        const auto place = static_cast<std::size_t>(row - 1);
        const std::string closed = map["closed"].at(place).text(), scenery = map["trees"].at(place).text();
        REQUIRE(closed.size() == 512);
        REQUIRE(scenery.size() == 1024);
        for (int column = 1; column <= 512; column++) {
            const bool here = closed[static_cast<std::size_t>(column - 1)] == '1';
            REQUIRE(isShut(2 * column - row % 2, row) == here);
            shut += here;
        }
        for (std::size_t x = 0; x < scenery.size(); x += 2) trees.insert(scenery.substr(x, 2));
    }
    CHECK(shut > 5000);
    trees.erase("00");
    for (const std::string& tree : trees) {
        const std::string number = std::to_string(std::stoi(tree, nullptr, 16));
        CAPTURE(number);
        CHECK(orderFor("res/public/world/worldres/shu_" + number) != nullptr);
    }
}
