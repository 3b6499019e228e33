// One-colour stand-ins of the right size, for tests and for quick looks: no packages, no waiting.
#pragma once

#include "Recipes.h"

namespace art {

// The same recipes, except that drawings become plates. Fonts, plans and figures are real even here.
std::map<std::string, Recipe> plainRecipes(const Chapter&);

}  // namespace art
