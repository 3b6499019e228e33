#include <doctest/doctest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "Order.h"
#include "Workshop.h"

using namespace art;

TEST_CASE("a pattern of names stands for each of its names, with the parts that were put in") {
    struct Case {
        const char* pattern;
        std::vector<std::string> ids, names;
    };
    const Case cases[] = {
        {"home/white", {}, {"home/white"}},
        {"btn_{1..3}", {}, {"btn_1", "btn_2", "btn_3"}},
        {"LG_{08..11}", {}, {"LG_08", "LG_09", "LG_10", "LG_11"}},
        {"{a,b}_{0,1}", {}, {"a_0", "a_1", "b_0", "b_1"}},
        {"lz_{id}_face", {"101", "x"}, {"lz_101_face", "lz_x_face"}}};
    for (const Case& c : cases) {
        CAPTURE(c.pattern);
        std::vector<std::string> names;
        for (const Expansion& e : expand(c.pattern, c.ids)) names.push_back(e.name);
        CHECK(names == c.names);
    }
    CHECK(expand("flag_{1..2}_{0,1}").at(2).parts == std::vector<std::string>{"2", "0"});
}

TEST_CASE("the order book can be made: every recipe exists, no file is ordered twice") {
    std::string trouble;
    const auto orders = readOrders(ART_DATA, trouble);
    CHECK(trouble == "");
    REQUIRE(orders.size() > 500);
    std::set<std::string> recipes, animations, paths;
    for (const Chapter& c : allRecipes()) {
        for (const auto& [name, draw] : c.drawings) recipes.insert(name);
        for (const auto& [name, film] : c.films) recipes.insert(name), animations.insert(name);
        for (const auto& [name, work] : c.works) recipes.insert(name);
    }
    for (const Order& o : orders) {
        CAPTURE(o.path());
        CHECK(recipes.contains(o.recipe));
        CHECK(paths.insert(o.path() + (animations.contains(o.recipe) ? ".plist" : "")).second);
    }
}

TEST_CASE("buildings on the nearest layer of the city stand on hills of their own") {
    std::string trouble;
    const auto orders = readOrders(ART_DATA, trouble);
    for (const std::string race : {"1", "2"}) {
        const Order* ground = orderFor("res/" + race + "/home/background/5/99_13");
        REQUIRE(ground);
        const Value hills = ground->how["hills"], things = table(race == "1" ? "city" : "city_2")["5"];
        for (std::size_t i = 0; i < things.size(); ++i) {
            const Value thing = things.at(i);
            if (thing.at(0).integer() != 1) continue;
            CAPTURE(thing.json());
            bool stands = false;
            for (std::size_t hill = 0; hill < hills.size(); ++hill)
                stands = stands || std::abs(hills.at(hill).at(0).num() - thing.at(2).num()) < 20;
            CHECK(stands);
        }
    }
}

TEST_CASE("plain pictures have the sizes of the order book, and a second run makes nothing") {
    const auto folder = std::filesystem::temp_directory_path() / ("art-test-" + std::to_string(::getpid()));
    std::string trouble;
    const auto orders = readOrders(ART_DATA, trouble);
    const Task task{.out = folder.string(), .only = {"interface", "faces"}, .plain = true, .quiet = true, .threads = 2};
    const Result first = make(orders, allRecipes(), task);
    CHECK(first.failed == 0);
    CHECK(first.made > 300);
    const auto button = readPicture((folder / "res/public/home/btn_y_1.png").string());
    REQUIRE(button);
    CHECK(button->w == 106);
    CHECK(button->h == 47);
    std::filesystem::remove(folder / "res/public/home/btn_y_1.png");
    const Result second = make(orders, allRecipes(), task);
    CHECK(second.made == 1);  // the one that was lost
    CHECK(second.kept == first.made - 1);
    // The pictures of a newer maker are left alone.
    std::ofstream(folder / ".made", std::ios::app) << "edition\t999999\n";
    std::filesystem::remove(folder / "res/public/home/btn_y_1.png");
    CHECK(make(orders, allRecipes(), task).made == 0);
    std::filesystem::remove_all(folder);
}
