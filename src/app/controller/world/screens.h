#pragma once

namespace qv {
void registerWorldScreens();
}
