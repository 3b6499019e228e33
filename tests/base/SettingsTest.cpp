#include <doctest/doctest.h>

#include "TempFolder.h"
#include "base/Settings.h"
#include "base/WholeFile.h"

using namespace qv;

TEST_CASE("settings are made once, stay the same, and are refused when they cannot be right") {
    const TempFolder folder;
    const auto file = folder.path() / "new" / "settings.json";
    const std::string made = Settings::readOrMake(file)->value().json();
    CHECK(Settings::readOrMake(file)->value().json() == made);
    using std::filesystem::perms;
    CHECK((std::filesystem::status(file).permissions() & perms::mask) == (perms::owner_read | perms::owner_write));

    Value data = *Value::parse(made);
    data.set("errorLogCode", "");
    writeWholeFile(file, data.json());
    CHECK(Settings::readOrMake(file)->errorLogCode.empty());
    data.set("deviceSalt", "short");
    writeWholeFile(file, data.json());
    std::string error;
    CHECK_FALSE(Settings::readOrMake(file, &error));
    CHECK(error.find("deviceSalt") != std::string::npos);
    CHECK(error.find("short") == std::string::npos);
}
