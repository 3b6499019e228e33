// Large tables of the server, kept on the device with their versions until the server has newer ones.
#pragma once

#include <string_view>

#include "base/Value.h"

namespace qv::qvCacheManager {

struct Kept {
    Value version = 0;  // 0: nothing is kept
    Value data{};
};

// The keys are those of cacheSys.
void saveDataWithVersion(const Value& data, std::string_view versionKey, std::string_view textKey);  // with `ser_ver`
Kept readDataWithVersion(std::string_view versionKey, std::string_view textKey);

void updateVersion(const Value& versions);  // of a reply: what is out of date goes

void saveData(const Value& data, std::string_view key);
Value readData(std::string_view key);

}  // namespace qv::qvCacheManager
