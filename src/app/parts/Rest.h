// After a purchase, or whatever else has spent something: an impatient finger may not pay again before the player has
// seen what he got.
#pragma once

namespace qv {

class qvButton;

void letRest(qvButton&);  // for a second, and it looks like it

}  // namespace qv
