#include "app/constant/Settings.h"

#include <random>
#include <string_view>
#include <utility>

namespace qv {
namespace {

Settings current;

struct TextField {
    const char* name;
    std::string Settings::*field;
};
constexpr TextField kTexts[] = {
    {"base", &Settings::base},
    {"apiBase", &Settings::apiBase},
    {"signSalt", &Settings::signSalt},
    {"deviceSalt", &Settings::deviceSalt},
    {"appSecurity", &Settings::appSecurity},
    {"cipherKey", &Settings::cipherKey},
    {"fightMd5Key", &Settings::fightMd5Key},
    {"errorLogCode", &Settings::errorLogCode},
    {"debugLogCode", &Settings::debugLogCode},
};

std::string randomText(std::size_t length, std::string_view letters) {
    std::random_device chance;
    std::uniform_int_distribution<std::size_t> pick(0, letters.size() - 1);
    std::string text;
    while (text.size() < length) text += letters[pick(chance)];
    return text;
}

}  // namespace

Settings Settings::from(const Value& value) {
    Settings result;
    for (const auto& [name, field] : kTexts) result.*field = value[name].text();
    result.debug = value["debug"].num() != 0;
    result.httpPort = static_cast<int>(value["httpPort"].num());
    result.tcpPort = static_cast<int>(value["tcpPort"].num());
    return result;
}

Value Settings::value() const {
    Value result = Value::record();
    for (const auto& [name, field] : kTexts) result.set(name, this->*field);
    result.set("debug", debug ? 1 : 0);
    result.set("httpPort", httpPort);
    result.set("tcpPort", tcpPort);
    return result;
}

Settings Settings::random(int httpPort, int tcpPort) {
    constexpr std::string_view kSmall = "abcdefghijklmnopqrstuvwxyz";
    constexpr std::string_view kAll = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    const std::string host = "http://127.0.0.1:" + std::to_string(httpPort);
    return {.base = host + "/central",
            .apiBase = host + "/account/",
            .signSalt = randomText(16, kAll),
            .deviceSalt = randomText(16, kAll),
            .appSecurity = randomText(11, kAll) + "!",
            .cipherKey = randomText(32, kAll),
            .fightMd5Key = randomText(16, kAll),
            .errorLogCode = randomText(8, kSmall),
            .debugLogCode = randomText(8, kSmall),
            .httpPort = httpPort,
            .tcpPort = tcpPort};
}

const Settings& settings() { return current; }
void useSettings(Settings settings) { current = std::move(settings); }

}  // namespace qv
