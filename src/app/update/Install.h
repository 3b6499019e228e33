// Newer files for the game: one archive is fetched, checked and unpacked over the downloads. Nothing changes unless it
// is whole and sound.
#pragma once

#include <functional>

#include "base/Value.h"

namespace qv {

// `archive`: `update_url`, the `version` and `client_ver` reached with it, and perhaps its `md5` or `sha256`.
void installArchive(const Value& archive, std::function<void(int percent)> progress, std::function<void(bool)> done);

// What the device has: of the last update, else of the game itself.
std::string installedResVersion();
std::string installedClientVersion();

// Downloads belong to the game that fetched them: after the game itself was replaced they go.
void clearOldDownloads();

}  // namespace qv
