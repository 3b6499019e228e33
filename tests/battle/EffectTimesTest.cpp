// The moments at which great attacks hurt, with 8 frames in every sheet.
#include "battle/EffectTimes.h"
#include "battle/Records.h"

using namespace qv::fight;

TEST_CASE("the tables of effects can be read") {
    CHECK(allCasts().size() == 76);
    for (const std::string& fault : effectFaults()) FAIL_CHECK(fault);
    for (const FxCast& cast : allCasts()) {
        CAPTURE(cast.id);
        CHECK_FALSE(cast.sprites.empty());
        CHECK(cast.inlined + cast.launched > 0);
    }
}

TEST_CASE("damage lands when the effect says") {
    std::size_t skills = 0;
    const qv::Value rows = readCases("effect-times.json");
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const qv::Value ids = rows.at(i)["skills"];
        for (std::size_t k = 0; k < ids.size(); ++k, ++skills) {
            CAPTURE(ids.at(k).num());
            const FxCast* cast = findCast(static_cast<int>(ids.at(k).num()));
            REQUIRE(cast);
            CHECK(effectTimes(*cast, {}).damageAt == doctest::Approx(rows.at(i)["damage"].num()));
        }
    }
    CHECK(skills == allCasts().size());
}

TEST_CASE("each further target makes some effects longer") {
    CHECK(effectTimes(*findCast(2120), {}, 3).damageAt == doctest::Approx(2.32));
    CHECK(effectTimes(*findCast(4060), {}, 3).damageAt == doctest::Approx(4.16));
    CHECK(effectTimes(*findCast(3040), {}, 3).damageAt == doctest::Approx(0.8));
}

TEST_CASE("longer sheets hurt later, and a dark ground takes its time") {
    BattleArt art;
    art.frames["1010/ani_zj_gj"] = 20;
    CHECK(effectTimes(*findCast(1010), art).damageAt == doctest::Approx(0.8 + 20 * 0.08));
    art.frames["qs/ani_ggqs_hong"] = 2;
    CHECK(effectTimes(*findCast(1010), art).releaseAt == doctest::Approx(0.2));
    CHECK(effectTimes(*findCast(3040), art).releaseAt == doctest::Approx(0.4));
}
