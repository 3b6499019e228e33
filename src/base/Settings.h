// What client and servers agree on: addresses, ports, and the secrets that sign and encipher.
// One JSON file holds them for all; they stand in no source and are never printed.
#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "base/Value.h"

namespace qv {

struct Settings {
    std::string base;          // central server, without "/" at the end
    std::string apiBase;       // account platform, with "/" at the end
    std::string signSalt;      // signs every request to a game server
    std::string deviceSalt;    // signs the device at login
    std::string appSecurity;   // signs requests to the account platform
    std::string cipherKey;     // battle line-ups and reports
    std::string fightMd5Key;   // signs battle results
    std::string errorLogCode;  // typed as a gift code they open the logs; without eight letters they open nothing
    std::string debugLogCode;
    bool debug = false;             // packet log and test screens
    int httpPort = 0, tcpPort = 0;  // where the practice server listens

    static Settings from(const Value&);
    Value value() const;

    // A world of its own on this machine with random secrets.
    static Settings random(int httpPort, int tcpPort);
    void moveTo(int httpPort, int tcpPort);  // the same world behind other ports of this machine

    // The settings of a file. A missing file is made, for this machine and readable by this user only.
    // A file that cannot be right is refused; the error names the field, not what it holds.
    static std::optional<Settings> readOrMake(const std::filesystem::path& file, std::string* error = nullptr);
};

// The client's own settings: given once at its start, read from everywhere.
const Settings& settings();
void useSettings(Settings);

}  // namespace qv
