#include "app/manager/TaskEngine.h"

namespace qv {

void TaskEngine::ctrlLoadFinish(std::string_view) {}

}  // namespace qv
