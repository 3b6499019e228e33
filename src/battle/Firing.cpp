#include "battle/Firing.h"

#include <numeric>

#include "battle/Blood.h"

namespace qv::fight {

namespace {

bool isHurt(Moment moment) {
    return moment == Moment::NormalHurtBefore || moment == Moment::NormalHurtAfter ||
           moment == Moment::SuperHurtBefore || moment == Moment::SuperHurtAfter;
}

template <class Each>
void eachTarget(const Battle& b, const TargetSet& set, Each&& each) {
    if (!set.armies) {
        for (const UnitId id : set.list) each(id);
        return;
    }
    for (const ArmyId army : set.list)
        for (UnitId id = b.army(army).first; id < b.army(army).first + b.army(army).count; ++id) each(id);
}

// Rolls one holder's buffers of a moment. Those that fire act at once, before the next one rolls.
template <class Deal>
void calculateBuffer(Battle& b, UnitId holder, Moment moment, Deal&& deal) {
    if (b.unit(holder).dead) return;
    for (const Buffer& buffer : b.unit(holder).record->at(moment))
        if (b.randNumber(100) < 100 * buffer.rand) deal(buffer);
}

// At a list of armies a buffer acts once for each army.
void dealBuffer(Battle& b, UnitId holder, const Buffer& buffer, const Attack& attack) {
    if (!attack.targets.armies) return bufferAni({b, holder, buffer, &attack, attack.targets.list});
    for (const ArmyId armyId : attack.targets.list) {
        std::array<int, kSlots> units;
        const auto count = static_cast<std::size_t>(b.army(armyId).count);
        std::iota(units.begin(), units.begin() + static_cast<std::ptrdiff_t>(count), b.army(armyId).first);
        bufferAni({b, holder, buffer, &attack, std::span(units).first(count)});
    }
}

void markerOff(Battle& b, UnitId id, Marker marker) {
    Effects& e = b.effect(id);
    e.timer(marker) = {e.timer(marker).run + 1, 0};
    for (const Mod mod : markerLook(marker).mods) e.set(mod, 0);
    if (marker == Marker::Lighthouse) e.lighthouseTarget = -1;
    b.tell({.kind = Event::MarkerOff, .marker = marker, .unit = id});
}

void keepMarker(Battle& b, UnitId id, Marker marker) {
    if (b.effect(id).timer(marker).running++ == 0) b.tell({.kind = Event::MarkerOn, .marker = marker, .unit = id});
}

void releaseMarker(Battle& b, UnitId id, Marker marker) {
    if (--b.effect(id).timer(marker).running == 0) markerOff(b, id, marker);
}

bool immune(const Fired& fired, UnitId id, Mark mark, std::string_view text) {
    if (!fired.attack || fired.b.effect(id).marked(mark, fired.attack->number).value == 0) return false;
    fired.b.text(id, text);
    return true;
}

}  // namespace

void startBuffers(Battle& b, UnitId hero) {
    calculateBuffer(b, hero, Moment::Start, [&](const Buffer& buffer) {
        bufferAni({b, hero, buffer, nullptr, std::span(&hero, 1)});
    });
}

void activeBufferByCondition(Battle& b, const Attack& attack, Moment moment) {
    if (!attack.targets.chosen) return;
    if (!isHurt(moment)) {
        calculateBuffer(
            b, attack.attacker, moment, [&](const Buffer& buffer) { dealBuffer(b, attack.attacker, buffer, attack); });
        return;
    }
    eachTarget(b, attack.targets, [&](UnitId holder) {
        calculateBuffer(b, holder, moment, [&](const Buffer& buffer) {
            bufferAni({b, holder, buffer, &attack, std::span(&attack.attacker, 1)});
        });
    });
}

void deactiveBuffer(Battle& b, const Attack& attack) {
    eachTarget(b, attack.targets, [&](UnitId id) { b.effect(id).clearMarks(attack.number); });
    b.effect(attack.attacker).clearMarks(attack.number);
}

bool startState(const Fired& fired, UnitId id, Marker marker) {
    Battle& b = fired.b;
    if (b.unit(id).dead) return false;
    if ((marker == Marker::Dizzy && immune(fired, id, Mark::Avdizzy, "avdizzy")) ||
        (marker == Marker::Ice && immune(fired, id, Mark::Avice, "avice")) ||
        (marker == Marker::Seal && immune(fired, id, Mark::Avseal, "avseal")) ||
        (marker == Marker::Paralysis && immune(fired, id, Mark::Avparalysis, "avparalysis")))
        return false;
    Effects::Timer& timer = b.effect(id).timer(marker);
    if (timer.running == 0) keepMarker(b, id, marker);
    b.after(fired.buffer.time, {.kind = Step::StateOver, .marker = marker, .unit = id, .run = ++timer.run});
    return true;
}

void startDemageSeries(const Fired& fired, UnitId id) {
    Battle& b = fired.b;
    const Buffer& buffer = fired.buffer;
    const Marker marker = buffer.kind->marker;
    if (immune(fired, id, buffer.kind->mark, marker == Marker::Poison ? "avpoison" : "avfire")) return;
    keepMarker(b, id, marker);
    b.text(id, buffer.kind->text);
    if (buffer.freq < 1) return releaseMarker(b, id, marker);
    const double wait = buffer.time / buffer.freq;
    b.after(
        wait, {.kind = Step::DemageSeries,
               .marker = marker,
               .unit = id,
               .run = b.effect(id).timer(marker).run,
               .left = buffer.freq,
               .wait = wait,
               .amount = -b.unit(fired.holder).maxBlood * buffer.values[0]});
}

void stateOver(Battle& b, const Step& step) {
    if (b.effect(step.unit).timer(step.marker).run == step.run) markerOff(b, step.unit, step.marker);
}

void demageSeries(Battle& b, const Step& step) {
    const auto lasts = [&] { return b.effect(step.unit).timer(step.marker).run == step.run; };
    if (!lasts()) return;
    calculateBlood(b, step.unit, {step.amount});
    if (!lasts()) return;
    if (step.left <= 1) return releaseMarker(b, step.unit, step.marker);
    Step next = step;
    --next.left;
    b.after(step.wait, next);
}

void clearBufferByName(Battle& b, UnitId id, Marker marker) {
    if (b.effect(id).carries(marker)) markerOff(b, id, marker);
}

}  // namespace qv::fight
