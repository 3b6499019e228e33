// One-colour stand-ins of the right size, for tests and for quick looks: no packages, no waiting.
#pragma once

#include "Recipes.h"

namespace art {

// `files` makes what must be real even here: fonts and plans.
void plainWork(const Order&, const Chapter& files, Output&);

}  // namespace art
