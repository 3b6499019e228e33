#include "app/screens.h"

namespace qv {

void registerScreens() {}

}  // namespace qv
