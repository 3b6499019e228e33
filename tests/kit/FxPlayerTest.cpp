#include <doctest/doctest.h>

#include "kit/FxPlayer.h"
#include "kit/Missile.h"
#include "kit/PictureSizes.h"

using namespace qv;

namespace {

// A caster on the left, and the block that he strikes.
struct Duel {
    Duel() {
        field = screen.root().add<Node>();
        hero = stand({300, 150}, {60, 100});
        foe = stand({600, 150}, {180, 100});
    }

    Node* stand(Vec2 foot, Size size) {
        Node* made = field->add<Node>();
        made->setSize(size);
        made->setAnchor({0.5f, 0});
        made->setPosition(foot);
        return made;
    }

    FxPlayer* cast(const fight::FxCast& skill) {
        fight::FxScene scene{.caster = {{300, 200}, 60, 100}, .enemy = {{600, 200}, 60, 100}};
        scene.targets.push_back(fight::FxBox{{600, 200}, 180, 100});
        return field->add<FxPlayer>(planEffect(skill, scene), FxPlaces{field, hero, {foe}});
    }

    std::size_t parts() const { return field->children().size() + hero->children().size() + foe->children().size(); }

    PictureSizes screen;
    Node *field, *hero, *foe;
};

}  // namespace

TEST_CASE("a great attack shows, sounds, and leaves nothing behind") {
    for (const fight::FxCast& skill : fight::allCasts()) {
        CAPTURE(skill.id);
        Duel duel;
        const std::size_t before = duel.parts();
        int sounds = 0, night = 0;
        duel.cast(skill)->onSignal([&](const fight::FxSignal& signal) {
            sounds += signal.kind == fight::FxSignal::Sound;
            night += signal.kind == fight::FxSignal::Darken;
            night -= signal.kind == fight::FxSignal::Lighten;
        });
        std::size_t most = before;
        for (int i = 0; i < 50; ++i) {
            duel.screen.pass(0.1);
            most = std::max(most, duel.parts());
        }
        CHECK(most > before + 1);
        CHECK(sounds > 0);
        CHECK(night == 0);
        constexpr int kScorches = 3140;  // marks that stay until the battle ends
        CHECK(duel.parts() == before + (skill.id == kScorches ? 6 : 0));
    }
}

TEST_CASE("a cancelled skill is gone at once, and a fast one sooner") {
    Duel duel;
    const std::size_t before = duel.parts();
    FxPlayer* player = duel.cast(*fight::findCast(3280));
    duel.screen.pass(1.2);
    CHECK(duel.parts() > before + 1);
    player->cancel();
    duel.screen.pass(0.02);
    CHECK(duel.parts() == before);

    duel.field->setPace(3);
    duel.cast(*fight::findCast(3280));
    duel.screen.pass(1);
    CHECK(duel.parts() == before);
}

TEST_CASE("an arrow arrives when it hurts") {
    Duel duel;
    for (const bool arc : {false, true}) {
        flyMissile(*duel.foe, *fight::findShot(203), {.from = {-300, 40}, .to = {90, 50}, .arc = arc, .seconds = 0.4});
        duel.screen.pass(0.39);
        REQUIRE(duel.foe->children().size() == 1);
        CHECK((duel.foe->children()[0]->position() - Vec2{90, 50}).length() < 40);
        duel.screen.pass(0.05);
        CHECK(duel.foe->children().empty());
    }
}
