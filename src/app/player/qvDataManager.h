// What the player's choices leave on this device, each account's apart: everything is stored under the platform, the
// channel and the account.
#pragma once

#include <string>
#include <string_view>

#include "base/Value.h"

namespace qv::qvDataManager {

std::string getKeyByUid(std::string_view key);  // as it is stored for the present account

int readIntegerData(std::string_view key, int otherwise = 0);
double readFloatData(std::string_view key, double otherwise = 0);
std::string readStringData(std::string_view key);
void saveIntegerData(std::string_view key, int);  // on disk at the next flush()
void saveFloatData(std::string_view key, double);
void saveStringData(std::string_view key, std::string_view);
void flush();

// Battles run once, twice or three times as fast.
int getFightTimeScale();
int readFightTimeScale();  // as it is stored
void saveFightTimeScale(int);
double getFightTime(double seconds = 1);  // what a step of so many seconds really takes

void saveLastServerData(const Value& server);
Value readLastServerData();

Value readJsonFromFile(std::string_view file);  // of the game's data; absent when missing or broken

}  // namespace qv::qvDataManager
