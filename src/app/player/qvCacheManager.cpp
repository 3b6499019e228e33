#include "app/player/qvCacheManager.h"

#include "app/player/qvDataManager.h"
#include "constant/cacheSys.h"

namespace qv::qvCacheManager {

void saveDataWithVersion(const Value& data, std::string_view versionKey, std::string_view textKey) {
    if (!data["ser_ver"].present()) return;
    qvDataManager::saveStringData(versionKey, data["ser_ver"].json());
    qvDataManager::saveStringData(textKey, data.json());
    qvDataManager::flush();  // both or none
}

Kept readDataWithVersion(std::string_view versionKey, std::string_view textKey) {
    const Value data = readData(textKey);
    if (!data.present()) return {};
    return {qvDataManager::readStringData(versionKey), data};
}

void updateVersion(const Value& versions) {
    const auto update = [&](const char* table, std::string_view versionKey, std::string_view textKey) {
        const Value version = versions[table];
        if (!version.present() || version.text() == qvDataManager::readStringData(versionKey)) return;
        qvDataManager::saveStringData(textKey, "");
        qvDataManager::flush();
    };
    update("card_stone", cacheSys::KEY_CARD_STONE_VERSION, cacheSys::KEY_CARD_STONE_TEXT);
    update("stage_normal", cacheSys::KEY_STAGE_NORMAL_VERSION, cacheSys::KEY_STAGE_NORMAL_TEXT);
    update("stage_copy", cacheSys::KEY_STAGE_COPY_VERSION, cacheSys::KEY_STAGE_COPY_TEXT);
}

void saveData(const Value& data, std::string_view key) {
    qvDataManager::saveStringData(key, data.isRecord() || data.isList() ? data.json() : "");
    qvDataManager::flush();
}

Value readData(std::string_view key) {
    const auto data = Value::parse(qvDataManager::readStringData(key));
    return data && (data->isRecord() || data->isList()) ? *data : Value();
}

}  // namespace qv::qvCacheManager
