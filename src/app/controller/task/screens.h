#pragma once

namespace qv {

void registerTaskScreens();  // the tasks of the day, and the ways that lead to the goal of any task

}  // namespace qv
