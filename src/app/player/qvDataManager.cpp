#include "app/player/qvDataManager.h"

#include <algorithm>

#include "app/player/PlayerTables.h"
#include "constant/cacheSys.h"
#include "engine/Files.h"
#include "engine/Store.h"

namespace qv::qvDataManager {
namespace {

constexpr std::string_view kFIGHT_TIMESCALE = "kfight_timescale";

}  // namespace

std::string getKeyByUid(std::string_view key) {
    if (key.empty()) return {};
    return platformId + "_" + channelId + "_" + USER_DATA["sdkUserInfo"]["id"].text() + "_" + std::string(key);
}

int readIntegerData(std::string_view key, int otherwise) {
    return Store::get().read(getKeyByUid(key)).integer(otherwise);
}

double readFloatData(std::string_view key, double otherwise) {
    return Store::get().read(getKeyByUid(key)).num(otherwise);
}

std::string readStringData(std::string_view key) { return Store::get().read(getKeyByUid(key)).text(); }
void saveIntegerData(std::string_view key, int number) { Store::get().set(getKeyByUid(key), number); }
void saveFloatData(std::string_view key, double number) { Store::get().set(getKeyByUid(key), number); }
void saveStringData(std::string_view key, std::string_view text) {
    Store::get().set(getKeyByUid(key), std::string(text));
}
void flush() { Store::get().flush(); }

int readFightTimeScale() { return readIntegerData(kFIGHT_TIMESCALE, 1); }
int getFightTimeScale() { return std::clamp(readFightTimeScale(), 1, 3); }

void saveFightTimeScale(int scale) {
    saveIntegerData(kFIGHT_TIMESCALE, scale);
    flush();
}

double getFightTime(double seconds) { return seconds / getFightTimeScale(); }

void saveLastServerData(const Value& server) {
    saveStringData(cacheSys::KEY_LAST_SERVER, server.json());
    flush();
}

Value readLastServerData() { return Value::parse(readStringData(cacheSys::KEY_LAST_SERVER)).value_or(Value()); }

Value readJsonFromFile(std::string_view file) {
    const auto text = Files::get().read(file);
    return text ? Value::parse(*text).value_or(Value()) : Value();
}

}  // namespace qv::qvDataManager
