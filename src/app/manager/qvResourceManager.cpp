#include "app/manager/qvResourceManager.h"

namespace qv {

qvResourceManager& gqvResourceManager() { return qvResourceManager::get(); }

void qvResourceManager::preloadPlistImage() { shared_ = Sheets::get().load("preload/packed_image1.plist"); }

}  // namespace qv
