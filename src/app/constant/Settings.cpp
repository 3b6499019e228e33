#include "app/constant/Settings.h"

#include <utility>

namespace qv {
namespace {

Settings current;

}  // namespace

const Settings& settings() { return current; }
void useSettings(Settings settings) { current = std::move(settings); }

}  // namespace qv
