// Passwords that the player wants remembered, each under a name. They lie in the system's keyring when one answers
// and is unlocked, else in an enciphered file that only this user can read.
#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class SecretStore : public Single<SecretStore> {
public:
    enum class Keyring { System, None };  // None: tests, and homes that are thrown away

    SecretStore(std::filesystem::path folder, Keyring);

    bool save(const std::string& name, const std::string& secret);
    std::optional<std::string> read(const std::string& name);
    void remove(const std::string& name);

private:
    bool keyringAnswers();
    std::string key();  // of the file; made when first needed
    Value readFile();
    bool writeFile(const Value& secrets);

    std::filesystem::path folder_;
    std::optional<bool> keyring_;  // unknown until first needed
};

}  // namespace qv
