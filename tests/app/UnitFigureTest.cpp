#include <doctest/doctest.h>

#include "app/view/UnitFigure.h"

using namespace qv;

TEST_CASE("folders of heroes and soldiers") {
    CHECK(getHeroAniBasicPath(104) == "card_1_104/");
    CHECK(getSoldierAniBasicPath(1, 201, false) == "card_2_201/");
    CHECK(getSoldierAniBasicPath(1, 201, true) == "card_2_201_1/");
    CHECK(getSoldierAniBasicPath(9, 201, true) == "card_2_201/");
}

TEST_CASE("a figure without a picture id or files bears every call") {
    for (const Unit unit : {Unit::Hero, Unit::Soldier}) {
        UnitFigure figure(unit, {});
        CHECK(figure.empty());
        CHECK(figure.size() == Size{});
        figure.play("attack", false);
        figure.setDirection(1);
        figure.setSpeed(2);
        figure.clearAni();
    }
}
