#include "app/controller/battle/FightReport.h"

#include "app/player/PlayerTables.h"
#include "base/Settings.h"
#include "native/Cipher.h"
#include "native/Digest.h"

namespace qv {

std::string signatureOf(const FightReport& report, std::string_view token, std::string_view key) {
    return getMd5Value(std::string(token) + std::string(key) + report.flag.text() + (report.won ? "1" : "0"));
}

std::string enciphered(const FightReport& report) {
    Value text{
        {"fight", {{"result", report.won ? 1 : 0}, {"data", report.data}}},
        {"sign", signatureOf(report, loginToken, settings().fightMd5Key)}};
    if (report.flag.present()) text.set("flag", report.flag);
    return encryptData(text.json(), settings().cipherKey);
}

}  // namespace qv
