#include "app/controller/battle/FieldEffects.h"

#include <algorithm>
#include <map>

#include "app/controller/battle/BattleField.h"
#include "app/sound/qvSoundManager.h"
#include "base/Loop.h"
#include "battle/TroopShots.h"
#include "engine/Stage.h"
#include "kit/FxPlayer.h"
#include "kit/Missile.h"

namespace qv {

namespace {

using namespace fight;

class SkillEffects : public FieldEffects {
public:
    explicit SkillEffects(BattleField& field) : field_(field) {}

    void show(const Event& event) override {
        switch (event.kind) {
            case Event::CastBegin:
                play(event.id, FxPart::Cast);
                break;
            case Event::CastStrike:
                play(event.id, FxPart::Launched);
                break;
            case Event::CastCancel:
                cancel(event.id);
                break;
            case Event::Shot:
                shoot(event);
                break;
            default:
                break;
        }
    }

private:
    void play(int number, FxPart part) {
        const Cast& cast = field_.battle().cast(number);
        const FxCast* effect = findCast(cast.skill);
        if (!effect || (part == FxPart::Launched && !effect->launched)) return;
        FxScene scene = field_.battle().castScene(number);
        const double more = (Stage::get().view().h - (scene.top - scene.bottom)) / 2;  // land on higher screens
        scene.top += more, scene.bottom -= more;
        FxPlaces places{&field_.armies(), &field_.figure(cast.caster), {}};
        for (const int target : scene.targetIds)
            places.targets.push_back(scene.armies ? &armyNode(target) : &field_.figure(target));
        auto* player = field_.armies().add<FxPlayer>(planEffect(*effect, scene, *field_.art()), places, part);
        player->onSignal([this](const FxSignal& signal) { tell(signal); });
        if (part == FxPart::Cast) casts_[number] = player;
    }

    void tell(const FxSignal& signal) {
        switch (signal.kind) {
            case FxSignal::Sound:
                sound(signal.sound);
                break;
            case FxSignal::Shake:
                field_.shake(signal.sideways);
                break;
            case FxSignal::Darken:
            case FxSignal::Lighten:
                field_.darken(signal.kind == FxSignal::Darken);
                break;
        }
    }

    // Of the same at nearly one moment one is heard. At greater speed targets are struck so soon after each other that
    // their sounds would blur into a roar.
    void sound(std::string_view file) {
        constexpr double kApart = 0.09;  // real seconds; less than between two targets at speed 1
        const double now = Loop::get().clock.steady();
        const auto [last, first] = heard_.try_emplace(file, now);
        if (!first && now - last->second < kApart) return;
        last->second = now;
        gqvSoundManager().playEffect(file);
    }

    void cancel(int number) {
        const auto found = casts_.find(number);
        if (found == casts_.end()) return;
        if (FxPlayer* player = found->second.get()) player->cancel();
        field_.darken(false);
        casts_.erase(found);
    }

    // Goes with its army, so that what flies to it arrives.
    Node& armyNode(ArmyId id) {
        Weak<Node>& known = armies_[id];
        if (Node* node = known.get()) return *node;
        Node* node = field_.armies().add<Node>();
        node->setSize({kArmyWidth, kArmyHeight});
        node->setAnchor({0.5f, 0.5f});
        const auto follow = [this, id, node] {
            const Point centre = field_.battle().armies()[static_cast<std::size_t>(id)].struckAt;
            node->setPosition({static_cast<float>(centre.x), static_cast<float>(centre.y)});
            node->setZ(static_cast<float>(getZOrder(centre.y - kArmyHeight / 2)));
        };
        follow();
        node->run(forever(call(follow)));
        known = node;
        return *node;
    }

    void shoot(const Event& event) {
        const TroopShot* shot = findShot(event.id);
        if (!shot) return;
        const UnitState& shooter = field_.battle().units()[static_cast<std::size_t>(event.unit)];
        flyMissile(
            field_.figure(event.other), *shot,
            {.from = event.from,
             .to = event.to,
             .arc = event.arc,
             .seconds = event.seconds,
             .scale = std::clamp(shooter.record->ani_scale, 1.0, 3.0)});
    }

    BattleField& field_;
    std::map<int, Weak<FxPlayer>> casts_;  // those that their caster's death may stop
    std::map<ArmyId, Weak<Node>> armies_;
    std::map<std::string_view, double> heard_;  // each sound's last moment, by the real clock
};

}  // namespace

std::unique_ptr<FieldEffects> makeFieldEffects(BattleField& field) { return std::make_unique<SkillEffects>(field); }

}  // namespace qv
