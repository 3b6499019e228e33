// The city's sliding layers, and the sums of its pop-ups.
#include <doctest/doctest.h>

#include "app/controller/city/CityMap.h"
#include "app/parts/SpeedUp.h"
#include "app/parts/items/BatchFunctionCtrl.h"
#include "kit/PictureSizes.h"

using namespace qv;

TEST_CASE("the city's layers slide past each other, keep their distances and never show an edge") {
    for (const int height : {640, 852}) {
        CAPTURE(height);
        PictureSizes screen(height);
        auto* map = screen.root().add<CityMap>();
        const auto place = [map](int layer) { return map->layer(layer).position().x; };
        const float start = place(5), third = place(3), first = place(1), width = screen.root().size().w;
        CHECK_FALSE(map->updateMapPosition({-170, 99}));
        CHECK(place(5) == doctest::Approx(start - 170));
        CHECK(place(3) == doctest::Approx(third - 170 / 1.6));
        CHECK(place(1) == doctest::Approx(first - 170 / 4.0));

        for (const float way : {1e6f, -1e6f}) {
            CHECK(map->updateMapPosition({way, 0}));
            for (int layer = 1; layer <= 5; ++layer) {
                CAPTURE(layer);
                const Rect box = map->layer(layer).box();
                CHECK(box.x <= 0.1f);
                CHECK(box.x + box.w >= width - 0.1f);
            }
        }
        map->updateMapPosition({start - place(5), 0});
        CHECK(place(3) == doctest::Approx(third));
    }
}

TEST_CASE("the end of a scroll is told unless another took its place") {
    PictureSizes screen;
    auto* map = screen.root().add<CityMap>();
    const float start = map->layer(5).position().x;
    std::string told;
    map->scroll(-240, [&] { told += "first "; });
    screen.pass(0.1);
    CHECK(map->checkMapHandle());
    map->scroll(5, [&] { told += "second "; });
    screen.pass(1);
    CHECK(told == "second ");
    CHECK_FALSE(map->checkMapHandle());
    CHECK(map->layer(5).position().x < start);
    map->scrollAtOnce(1e6f);
    map->scroll(240, [&] { told += "at the edge"; });
    screen.pass(0.1);
    CHECK(told == "second at the edge");
}

TEST_CASE("finishing at once costs more the longer it takes") {
    constexpr std::pair<int, int> kPrices[] = {{0, 0}, {1, 2}, {110, 2}, {111, 3}, {352, 4}, {3600, 16}, {86400, 282}};
    for (const auto& [seconds, gems] : kPrices) CHECK(speedUpPrice(seconds) == gems);
}

TEST_CASE("as many things are offered at once as help") {
    CHECK(timeItems(700, 300, 5) == CountRange{2, 3});
    CHECK(timeItems(600, 300, 5) == CountRange{2, 2});
    CHECK(timeItems(200, 300, 5) == CountRange{1, 1});
    CHECK(timeItems(-50, 300, 5) == CountRange{1, 1});
    CHECK(timeItems(7000, 300, 5) == CountRange{5, 5});
    CHECK(resourceItems(800, 300, 10) == CountRange{3, 10});
    CHECK(resourceItems(0, 300, 10) == CountRange{1, 10});
    CHECK(resourceItems(800, 300, 0) == CountRange{0, 1});
}
