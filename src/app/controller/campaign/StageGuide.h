// The tutorial's part in the campaign: its step names a chapter, a stage and a button there, and each screen on the way
// points at what it has of them.
#pragma once

#include <functional>

#include "app/guide/qvGuideManager.h"

namespace qv {

enum class StageGuide : std::uint8_t { None, Chapter, Stage, Elite };  // Chapter, Stage: of the first steps of all

bool isOn(StageGuide);
Value guideStep(StageGuide);  // an empty record when it is not on

enum class Lead : std::uint8_t { Nowhere, Point, Go };  // Go: opens by itself
// `further`: whether the step goes on behind this screen.
Lead leadOf(const Value& step, bool further);

// `gone`: the pointer has been used, or anything has taken its place.
void pointAt(Rect, bool force, std::function<void()> gone = {});

}  // namespace qv
