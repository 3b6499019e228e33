// Buffers at work: which fire at a moment, and the timers and markers that some of them start.
#pragma once

#include <span>

#include "battle/Battle.h"

namespace qv::fight {

// One buffer that has fired.
struct Fired {
    Battle& b;
    UnitId holder;
    const Buffer& buffer;
    const Attack* attack;       // empty at the start of the battle
    std::span<const int> list;  // units that it was fired at

    bool great() const { return attack && attack->great; }
    int number() const { return attack ? attack->number : 0; }
};
void bufferAni(const Fired&);

void startBuffers(Battle&, UnitId hero);
void activeBufferByCondition(Battle&, const Attack&, Moment);
void deactiveBuffer(Battle&, const Attack&);  // the marks of an attack end with it

// A timed state: raises or renews the marker. False when the unit is immune; the caller then changes nothing.
bool startState(const Fired&, UnitId, Marker);
void startDemageSeries(const Fired&, UnitId);
void clearBufferByName(Battle&, UnitId, Marker);  // takes a marker off without its end step

// Steps that have come due.
void stateOver(Battle&, const Step&);
void demageSeries(Battle&, const Step&);

}  // namespace qv::fight
