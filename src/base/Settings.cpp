#include "base/Settings.h"

#include <random>
#include <string_view>
#include <utility>

#include "base/WholeFile.h"

namespace qv {
namespace {

constexpr std::string_view kSmall = "abcdefghijklmnopqrstuvwxyz";
constexpr std::string_view kAll = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

struct TextField {
    const char* name;
    std::string Settings::*field;
    std::size_t length = 0;         // 0: any text
    std::string_view letters = {};  // none named: any
    bool mayBeEmpty = false;
};
constexpr TextField kTexts[] = {
    {"base", &Settings::base},
    {"apiBase", &Settings::apiBase},
    {"signSalt", &Settings::signSalt, 16, kAll},
    {"deviceSalt", &Settings::deviceSalt, 16, kAll},
    {"appSecurity", &Settings::appSecurity, 12},
    {"cipherKey", &Settings::cipherKey},
    {"fightMd5Key", &Settings::fightMd5Key},
    {"errorLogCode", &Settings::errorLogCode, 8, kSmall, true},
    {"debugLogCode", &Settings::debugLogCode, 8, kSmall, true},
};

bool fits(const TextField& wanted, const std::string& text) {
    if (text.empty()) return wanted.mayBeEmpty;
    return (wanted.length == 0 || text.size() == wanted.length) &&
           (wanted.letters.empty() || text.find_first_not_of(wanted.letters) == std::string::npos);
}

std::string randomText(std::size_t length, std::string_view letters) {
    std::random_device chance;
    std::uniform_int_distribution<std::size_t> pick(0, letters.size() - 1);
    std::string text;
    while (text.size() < length) text += letters[pick(chance)];
    return text;
}

Settings current;

}  // namespace

Settings Settings::from(const Value& value) {
    Settings result;
    for (const TextField& text : kTexts) result.*text.field = value[text.name].text();
    result.debug = value["debug"].num() != 0;
    result.httpPort = static_cast<int>(value["httpPort"].num());
    result.tcpPort = static_cast<int>(value["tcpPort"].num());
    return result;
}

Value Settings::value() const {
    Value result = Value::record();
    for (const TextField& text : kTexts) result.set(text.name, this->*text.field);
    result.set("debug", debug ? 1 : 0);
    result.set("httpPort", httpPort);
    result.set("tcpPort", tcpPort);
    return result;
}

Settings Settings::random(int httpPort, int tcpPort) {
    Settings made{
        .signSalt = randomText(16, kAll),
        .deviceSalt = randomText(16, kAll),
        .appSecurity = randomText(11, kAll) + "!",
        .cipherKey = randomText(32, kAll),
        .fightMd5Key = randomText(16, kAll),
        .errorLogCode = randomText(8, kSmall),
        .debugLogCode = randomText(8, kSmall)};
    made.moveTo(httpPort, tcpPort);
    return made;
}

void Settings::moveTo(int http, int tcp) {
    const std::string host = "http://127.0.0.1:" + std::to_string(http);
    base = host + "/central";
    apiBase = host + "/account/";
    httpPort = http;
    tcpPort = tcp;
}

std::optional<Settings> Settings::readOrMake(const std::filesystem::path& file, std::string* error) {
    const auto refuse = [&](const std::string& why) {
        if (error) *error = file.string() + ": " + why;
        return std::nullopt;
    };
    constexpr int kHttpPort = 8410, kTcpPort = 8411;
    std::error_code ignored;
    if (!std::filesystem::exists(file, ignored) &&
        !writeWholeFile(file, random(kHttpPort, kTcpPort).value().json() + "\n", Readers::OnlyUser))
        return refuse("cannot be written");

    const std::optional<std::string> content = readWholeFile(file);
    if (!content) return refuse("cannot be read");
    std::string why;
    const std::optional<Value> data = Value::parse(*content, &why);
    if (!data) return refuse(why);
    Settings settings = from(*data);
    for (const TextField& text : kTexts)
        if (!fits(text, settings.*text.field)) return refuse(std::string(text.name) + " has not the right form");
    return settings;
}

const Settings& settings() { return current; }
void useSettings(Settings settings) { current = std::move(settings); }

}  // namespace qv
