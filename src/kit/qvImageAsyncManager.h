// Groups of pictures that load in the background, each under a key by which its owner can give it up.
#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/Life.h"
#include "base/Single.h"

namespace qv {

class qvImageAsyncManager : public Single<qvImageAsyncManager> {
public:
    std::string getUniqueKey(std::string_view prefix);  // see asyncSys
    void removeKey(std::string_view key);               // neither callback runs any more
    bool checkKey(std::string_view key) const { return keys_.contains(key); }

    // Pictures that are missing count as loaded.
    void loadTexture(
        const std::string& key, const std::vector<std::string>& pictures, std::function<void()> done,
        std::function<void(std::size_t loaded, std::size_t all)> progress = {});

private:
    std::set<std::string, std::less<>> keys_;
    int last_ = 0;
    Scope scope_;
};

qvImageAsyncManager& gqvImageAsyncManager();

}  // namespace qv
