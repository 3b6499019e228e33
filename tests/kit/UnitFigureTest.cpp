#include <doctest/doctest.h>

#include "TempFolder.h"
#include "engine/Files.h"
#include "kit/face/FigureSizes.h"
#include "kit/face/UnitFigure.h"

using namespace qv;

TEST_CASE("each figure has its own folder, horsemen of soldiers too") {
    CHECK(getHeroAniBasicPath(104) == "card_1_104/");
    CHECK(getHeroAniBasicPath(104, true) == "card_1_104/sm/");
    CHECK(getSoldierAniBasicPath(1, 201, false) == "card_2_201/");
    CHECK(getSoldierAniBasicPath(1, 201, true) == "card_2_201_1/");
    CHECK(getSoldierAniBasicPath(9, 201, true) == "card_2_201/");
    CHECK(getSoldierAniBasicPath(1, 201, true, true) == "card_2_201_1/sm/");
}

TEST_CASE("figures have the sizes of the files that their login found") {
    TempFolder folder;
    Files files({folder.path().string()}, folder.path().string());
    const auto widthAfterLogin = [&](const char* figures) {
        files.write("config/figures.json", figures);
        const FigureSizes sizes;
        return UnitFigure(Unit::Soldier, Value::record({{"ico", 201}})).size().w;
    };
    CHECK(widthAfterLogin(R"({"soldiers": {"201": {"w": 90, "h": 100}}})") == 90);
    CHECK(widthAfterLogin(R"({"soldiers": {"201": {"w": 95, "h": 100}}})") == 95);  // after an update
}

TEST_CASE("a figure without a picture id or files bears every call") {
    for (const Unit unit : {Unit::Hero, Unit::Soldier}) {
        UnitFigure figure(unit, Value());
        CHECK(figure.empty());
        CHECK(figure.size() == Size{});
        figure.play("attack", false);
        figure.setDirection(1);
        figure.clearAni();
        figure.setAniColor({255, 0, 0});
        CHECK(&figure.getPersonAni() == &figure);
    }
}
