#pragma once

namespace qv {

void registerTaskScreens();  // the tasks of the day

}  // namespace qv
