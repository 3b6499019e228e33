#include "kit/qvImageAsyncManager.h"

#include "engine/Texture.h"

namespace qv {

qvImageAsyncManager& gqvImageAsyncManager() { return qvImageAsyncManager::get(); }

std::string qvImageAsyncManager::getUniqueKey(std::string_view prefix) {
    return std::string(prefix) + "_" + std::to_string(++last_);
}

void qvImageAsyncManager::removeKey(std::string_view key) {
    if (const auto known = keys_.find(key); known != keys_.end()) keys_.erase(known);
}

void qvImageAsyncManager::loadTexture(
    const std::string& key, const std::vector<std::string>& pictures, std::function<void()> done,
    std::function<void(std::size_t, std::size_t)> progress) {
    if (pictures.empty()) {
        if (progress) progress(0, 0);
        if (done) done();
        return;
    }
    keys_.insert(key);
    const auto loaded = [this, key, done = std::move(done), progress = std::move(progress)](
                            std::size_t count, std::size_t all) {
        if (!checkKey(key)) return;
        if (progress) progress(count, all);
        if (count == all && checkKey(key) && done) done();
    };
    Textures::get().loadLater(pictures, scope_.wrap(loaded));
}

}  // namespace qv
