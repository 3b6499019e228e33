#include <doctest/doctest.h>

#include <string>

#include "app/Game.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/PopCtrl.h"

using namespace qv;

namespace {

std::string told;

template <class Base>
class Told : public Base {
public:
    explicit Told(std::string name) : Base(name) {}
    void pushCallback() override { told += this->name() + ":push "; }
    void unTopCallback() override { told += this->name() + ":untop "; }
    void topCallback() override { told += this->name() + ":top "; }
    void popCallback() override { told += this->name() + ":pop "; }
};

struct Screens : Game {
    Screens() { told.clear(); }
    BaseCtrl* page(const char* name) { return gqvLayerManager().push(std::make_unique<Told<PageCtrl>>(name)); }
    BaseCtrl* popup(const char* name) { return gqvLayerManager().push(std::make_unique<Told<PopCtrl>>(name)); }
};

}  // namespace

TEST_CASE("a page covers all below it, and brings them back when it goes") {
    Screens game;
    BaseCtrl* city = game.page("City");
    BaseCtrl* bag = game.popup("Bag");
    BaseCtrl* heroes = game.page("Heroes");
    CHECK(game.page("Heroes") == nullptr);
    CHECK_FALSE(city->running());
    CHECK_FALSE(bag->running());
    heroes->closeSelf();
    CHECK(city->shown());
    CHECK(bag->shown());
    CHECK(told == "City:push City:untop Bag:push Bag:untop Heroes:push Heroes:pop Bag:top ");
}

TEST_CASE("closeSelf takes out the screen itself, wherever it lies, once") {
    Screens game;
    game.page("City");
    BaseCtrl* upgrade = game.popup("Upgrade");
    BaseCtrl* speed = game.popup("Speed");
    upgrade->closeSelf();
    CHECK(gqvLayerManager().topLayer() == speed);
    upgrade->closeSelf();
    CHECK(gqvLayerManager().getCount() == 2);
}

TEST_CASE("a screen opens over all others, however many have closed below them") {
    Screens game;
    game.page("City");
    BaseCtrl* upgrade = game.popup("Upgrade");
    BaseCtrl* speed = game.popup("Speed");
    BaseCtrl* shop = game.popup("Shop");
    for (BaseCtrl* below : {upgrade, speed}) below->closeSelf();
    CHECK(game.popup("Vip")->z() > shop->z());
}

TEST_CASE("below a pop-up the next page shows when the one between them ends") {
    Screens game;
    BaseCtrl* city = game.page("City");
    BaseCtrl* heroes = game.page("Heroes");
    game.popup("Bag");
    heroes->closeSelf();
    CHECK(city->shown());
}

TEST_CASE("a page that closes itself as soon as it comes leaves the one below awake") {
    struct Hasty : PageCtrl {
        Hasty() : PageCtrl("Hasty") {}
        void pushCallback() override { closeSelf(); }
    };
    Screens game;
    BaseCtrl* city = game.page("City");
    CHECK(gqvLayerManager().push(std::make_unique<Hasty>()) == nullptr);
    CHECK(gqvLayerManager().topLayer() == city);
    CHECK(city->shown());
}

TEST_CASE("after its end nothing that a screen started runs") {
    Screens game;
    game.page("City");
    BaseCtrl* bag = game.popup("Bag");
    int calls = 0;
    bag->scope().after(1, [&] { ++calls; });
    bag->scope().on("news", [&](const Value&) { ++calls; });
    const auto reply = bag->scope().wrap([&](const Value&) { ++calls; });
    bag->closeSelf();
    game.loop.timers.advance(2);
    game.loop.events.dispatch("news");
    auto late = reply;
    late(Value());
    CHECK(calls == 0);
}
