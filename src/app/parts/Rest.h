// For a button that has just spent something, or that stands where another one has stood: an impatient finger may not
// pay before the player has seen what has changed.
#pragma once

namespace qv {

class qvButton;

// For a second since the last touch on it, and it looks like it.
void letRest(qvButton&);

}  // namespace qv
